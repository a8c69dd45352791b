import type { Hono } from 'hono'
import privacy from '../../public/assets/web/privacy.html?raw'
import agreement from '../../public/assets/web/user_service_agreement.html?raw'
import { appScript, framedByApp } from './webPage'

/** The second name is that of the file: the two lead to each other. */
const NAMES = { agreement, user_service_agreement: agreement, privacy }

/** What everybody agrees to: the texts that also come with the app. */
export function serveTerms(site: Hono) {
  for (const [name, page] of Object.entries(NAMES)) {
    for (const path of [`/term/cn/${name}.html`, `/term/${name}.html`, `/term/${name}`]) {
      site.get(path, (c) => c.html(page.replace('</head>', `${appScript()}$&`), 200, framedByApp(c)))
    }
  }
}
