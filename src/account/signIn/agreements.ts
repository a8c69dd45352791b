import { openLocalHtml } from '../../ui/LocalHtmlPage'

export const AGREEMENT = 'assets/web/user_service_agreement.html'
export const PRIVACY = 'assets/web/privacy.html'

export const openUserAgreement = () => void openLocalHtml(AGREEMENT, '用户协议')
export const openPrivacyPolicy = () => void openLocalHtml(PRIVACY, '隐私政策')
