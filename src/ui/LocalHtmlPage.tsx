import { type AppText, tr } from '../core/translations'
import { AppNavBar } from './AppNavBar'
import { showPage } from './layers/open'

/** Shows a page that came with the app: the agreement, the privacy policy. */
export const openLocalHtml = (file: string, title: AppText) =>
  showPage('local_html', () => <LocalHtmlPage file={file} title={tr(title)} />)

// Without a network only what belongs to the app's own origin comes from the device. Scripts stay out.
const LocalHtmlPage = ({ file, title }: { file: string; title: string }) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={title} />
    <iframe class="min-h-0 flex-1" src={import.meta.env.BASE_URL + file} title={title} sandbox="allow-same-origin" />
  </div>
)
