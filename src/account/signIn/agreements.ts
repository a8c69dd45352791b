import { isDomesticChannel } from '../../core/device'
import { navigateTo } from '../../core/navigation'
import { mediaUrl } from '../../core/settings'
import { openLocalHtml } from '../../ui/LocalHtmlPage'

// They came with the app: the first question needs no network.
export const AGREEMENT = 'assets/web/user_service_agreement.html'
export const PRIVACY = 'assets/web/privacy.html'

export const openKeptAgreement = () => void openLocalHtml(AGREEMENT, '用户协议')
export const openKeptPrivacyPolicy = () => void openLocalHtml(PRIVACY, '隐私政策')

/** As they hold today. */
const openTerms = (name: string) =>
  void navigateTo('/web', {
    arguments: {
      url: `${mediaUrl()}/term/${isDomesticChannel() ? `cn/${name}.html` : name}`,
      show_app_nav_bar: true,
    },
  })

export const openUserAgreement = () => openTerms('agreement')
export const openPrivacyPolicy = () => openTerms('privacy')
