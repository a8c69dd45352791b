import { randomBytes } from 'node:crypto'
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { webPage } from './pages'
import type { World } from './World'

declare module './World' {
  interface World {
    /** Whom the certification page is about, by the ticket in its address. Each counts once. */
    certificationTickets: Record<string, number>
  }
}

/** The address stays the same until it was used: the app keeps it with the rest of the configuration. */
export function certificationAddress(world: World, personId: number): string {
  const tickets = world.certificationTickets
  const known = Object.keys(tickets).find((ticket) => tickets[ticket] === personId)
  const ticket = known ?? randomBytes(12).toString('base64url')
  tickets[ticket] = personId
  return `cloud:/pages/certify/${ticket}`
}

export function serveCertification(site: Hono, world: World) {
  site.get('/pages/certify/:ticket', (c) => {
    const person = world.people[world.certificationTickets[c.req.param('ticket')] ?? 0]
    const content = person
      ? html`<p>${person.nickname}，认证后就可以创建自己的派对房。</p>
<div class="card"><p>这里不需要证件：点一下按钮，就当作已经核对过姓名和证件号码。</p></div>
<form method="post"><button>完成认证</button></form>`
      : html`<p>这个链接已经用过了。请回到应用，重新打开。</p>`
    return c.html(webPage('实名认证', content))
  })

  site.post('/pages/certify/:ticket', (c) => {
    const ticket = c.req.param('ticket')
    const person = world.people[world.certificationTickets[ticket] ?? 0]
    if (!person) return c.redirect(c.req.path)
    delete world.certificationTickets[ticket]
    person.isRealNameKnown = true
    return c.html(webPage('认证完成', html`<p>谢谢你，${person.nickname}。现在可以返回了。</p>`))
  })
}
