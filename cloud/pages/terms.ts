import type { Hono } from 'hono'
import { askedLanguage } from '../texts'
import { appScript, framedByApp } from './webPage'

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

/** The terms and the privacy policy: the files that also come with the app. The Chinese ones lie above the others. */
const files = import.meta.glob<string>('../../public/assets/web/**/*.html', {
  eager: true,
  query: '?raw',
  import: 'default',
})
const FOLDERS = { zh: '', en: 'en/', ja: 'ja/' }

/** Names in addresses, and their files. The agreement also has the name of its file: the other text links to that. */
const NAMES = {
  agreement: 'user_service_agreement',
  user_service_agreement: 'user_service_agreement',
  privacy: 'privacy',
}
