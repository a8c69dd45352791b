import type { Hono } from 'hono'

const TERMS = { agreement: 'user_service_agreement', privacy: 'privacy' }

export function serveTerms(site: Hono) {
  for (const [name, file] of Object.entries(TERMS)) {
    for (const path of [`/term/cn/${name}.html`, `/term/${name}`]) {
      site.get(path, (c) => c.redirect(`/assets/web/${file}.html`))
    }
  }
}
