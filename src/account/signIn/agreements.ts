import { isDomesticChannel } from '../../core/device'
import { navigateTo } from '../../core/navigation'
import { mediaUrl } from '../../core/settings'
import { deviceLanguage } from '../../core/translations/language'
import { openLocalHtml } from '../../ui/LocalHtmlPage'

/** The texts that came with the app, in its three languages: the first question needs no network. */
function keptTerms(name: string) {
  const language = deviceLanguage()
  const folder = language === 'zh' ? '' : language === 'en' ? 'en/' : 'ja/'
  return `assets/web/${folder}${name}.html`
}
export const keptAgreement = () => keptTerms('user_service_agreement')
export const keptPrivacyPolicy = () => keptTerms('privacy')

export const openKeptAgreement = () => void openLocalHtml(keptAgreement(), '用户协议')
export const openKeptPrivacyPolicy = () => void openLocalHtml(keptPrivacyPolicy(), '隐私政策')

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
