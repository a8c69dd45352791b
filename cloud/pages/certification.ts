import { randomBytes } from 'node:crypto'
import type { Context, Hono } from 'hono'
import { html } from 'hono/html'
import type { CloudModule } from '../server/http'
import type { Table } from '../store/Table'
import { tr } from '../texts'
import type { World } from '../World'
import { webPage } from './webPage'

// The page on which people verify their identity. Only then they can create a room.

declare module '../World' {
  interface World {
    /** Tickets in the links to somebody's verification page. Each can be used once. */
    certificationTickets: Table<string>
  }
}

/** Call when a login begins. The ticket stays the same until it is used, because the app stores the address. */
export function issueCertificationTicket({ certificationTickets: tickets }: World, id: number) {
  if (!tickets.has(id)) tickets.put(id, randomBytes(12).toString('base64url'))
}

/** The address of somebody's verification page. */
export const certificationAddress = ({ certificationTickets: tickets }: World, id: number): string =>
  `cloud:/pages/certify/${id}/${tickets.get(id) ?? ''}`

function serve(site: Hono, world: World) {
  const personOf = (c: Context) => {
    const id = Number(c.req.param('id')) || 0
    return world.certificationTickets.get(id) === c.req.param('ticket') ? world.people.get(id) : undefined
  }

  site.get('/pages/certify/:id/:ticket', (c) => {
    const person = personOf(c)
    const content = person
      ? html`<p>${person.nickname}</p><p>${tr('认证后就可以创建自己的派对房。')}</p>
<div class="card"><p>${tr('这里不需要证件：点一下按钮，就当作已经核对过姓名和证件号码。')}</p></div>
<form method="post"><button>${tr('完成认证')}</button></form>`
      : html`<p>${tr('这个链接已经用过了。请回到应用，重新打开。')}</p>`
    return webPage(c, '实名认证', content, { hasBackButton: true })
  })

  /** Who taps twice, or has not heard the answer, is told that it is done. */
  const used = new Set<string>()
  site.post('/pages/certify/:id/:ticket', (c) => {
    const path = new URL(c.req.url).pathname
    const isNew = world.step(() => {
      const { id } = personOf(c) ?? { id: 0 }
      return world.certificationTickets.remove(id) && world.people.change(id, { isRealNameKnown: true })
    })
    if (isNew) used.add(path)
    return c.redirect(used.has(path) ? '/pages/certified' : path, 303)
  })

  site.get('/pages/certified', (c) =>
    webPage(
      c,
      '认证完成',
      html`<p>${tr('谢谢你。现在可以创建自己的派对房了。')}</p><button onclick="pelmo.close()">${tr('好的')}</button>`,
      { hasBackButton: true },
    ),
  )
}

export const certification: CloudModule = {
  tables: ['certificationTickets'],
  complete(world) {
    for (const [person] of world.logins.keys()) issueCertificationTicket(world, person)
  },
  serveSite: serve,
}
