import type { Hono } from 'hono'
import { askedLanguage } from '../texts'
import { appScript, framedByApp } from './webPage'

/** What everybody agrees to: the texts that also come with the app. The one in Chinese stands above the others. */
const files = import.meta.glob<string>('../../public/assets/web/**/*.html', {
  eager: true,
  query: '?raw',
  import: 'default',
})
const FOLDERS = { zh: '', en: 'en/', ja: 'ja/' }

/** The second name is that of the file: the two lead to each other. */
const NAMES = {
  agreement: 'user_service_agreement',
  user_service_agreement: 'user_service_agreement',
  privacy: 'privacy',
}

export function serveTerms(site: Hono) {
  for (const [name, file] of Object.entries(NAMES)) {
    for (const path of [`/term/cn/${name}.html`, `/term/${name}.html`, `/term/${name}`]) {
      site.get(path, (c) => {
        const page = files[`../../public/assets/web/${FOLDERS[askedLanguage()]}${file}.html`]!
        const ours = page.replace(/href="[./]*terms.css"/, 'href="/assets/web/terms.css"')
        return c.html(ours.replace('</head>', `${appScript()}$&`), 200, framedByApp(c))
      })
    }
  }
}
