import { isDomesticChannel } from '../../core/device'
import { navigateTo } from '../../core/navigation'
import { mediaUrl } from '../../core/settings'
import { deviceLanguage } from '../../core/translations/language'
import { openLocalHtml } from '../../ui/LocalHtmlPage'

/** The terms that are part of the app, in its three languages: they can be read before there is a network. */
function bundledTerms(name: string) {
  const language = deviceLanguage()
  const folder = language === 'zh' ? '' : language === 'en' ? 'en/' : 'ja/'
  return `assets/web/${folder}${name}.html`
}
export const bundledAgreement = () => bundledTerms('user_service_agreement')
export const bundledPrivacyPolicy = () => bundledTerms('privacy')

export const openBundledAgreement = () => void openLocalHtml(bundledAgreement(), '用户协议')
export const openBundledPrivacyPolicy = () => void openLocalHtml(bundledPrivacyPolicy(), '隐私政策')

/** The terms as they are on the web today. */
const openTerms = (name: string) =>
  void navigateTo('/web', {
    arguments: {
      url: `${mediaUrl()}/term/${isDomesticChannel() ? `cn/${name}.html` : name}`,
      show_app_nav_bar: true,
    },
  })

export const openUserAgreement = () => openTerms('agreement')
export const openPrivacyPolicy = () => openTerms('privacy')
