/*
 * Gives the app its entrances to activities and serves the pages behind two of them. `entrance`
 * turns each entry of `banners` into a banner and a widget, and `servePage` takes the title, call
 * and picture of a page from the same entry. `ACTIVITIES` adds the steps and the button, so each
 * of its keys must also exist in `banners`. The reverse does not hold: `rank` leads to a page with
 * a route of its own.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { RoomEntrance, RoomEntranceItem } from '../../src/models/room'
import type { Emblem } from '../pictures/emblems'
import { answer, type CloudModule } from '../server/http'
import { askedLanguage, type CloudText, tr } from '../texts'
import { webPage } from './webPage'

// Activities: banners and small pictures in the app, and the pages that they open.

interface Banner {
  emblem: Emblem
  title: CloudText
  call: CloudText
  page: string
}

/** The banners in the app, by the name of their picture, and the pages that they open. */
export const banners: Readonly<Record<string, Banner>> = {
  sing: { emblem: 'mic', title: '周末歌会', call: '周六晚上八点，一起唱歌', page: '/pages/activity/sing' },
  day: { emblem: 'camera', title: '今天的小事', call: '拍下今天，讲给大家听', page: '/pages/activity/day' },
  rank: { emblem: 'heart', title: '派对榜', call: '看看谁收到的心意最多', page: '/pages/rank' },
}

const ACTIVITIES: Readonly<Record<string, { steps: readonly CloudText[]; button: CloudText; link: string }>> = {
  sing: {
    steps: ['周六晚上八点，走进任意一间派对房。', '点一个空麦位，唱一首喜欢的歌。', '听到喜欢的声音，送一份礼物。'],
    button: '去派对房',
    link: 'pelmo://room?id=0',
  },
  day: {
    steps: ['拍一张今天看到的东西。', '写一句话，发布到广场。', '看看别人的今天，留下你的评论。'],
    button: '去发布',
    link: 'pelmo://publishMoment',
  },
}

/**
 * The language is part of the file name, so the address is built anew for each answer: `sing`
 * asked for in `en` gives `sing-en.svg`.
 */
const pictureOf = (name: string) => `cloud:/pictures/banner/${name}-${askedLanguage()}.svg`

function entrance(): RoomEntrance {
  // Banners and widgets share ids, order and links and differ only in the icon. The order of the
  // keys in `banners` counts: `sing` gets id 1 and sort 0, `rank` id 3 and sort 2.
  const itemsWith = (iconOf: (name: string) => string) =>
    Object.entries(banners).map(([name, { page }], at) =>
      RoomEntranceItem.of({
        id: at + 1,
        status: 1,
        sort: at,
        icon: iconOf(name),
        linkUrl: `pelmo://web?url=${page}`,
      }),
    )
  return RoomEntrance.whole({
    banners: itemsWith(pictureOf),
    widgets: itemsWith((name) => `cloud:/pictures/tile/${banners[name]!.emblem}.webp`),
  })
}

const servePage = (site: Hono) =>
  site.get('/pages/activity/:name', (c) => {
    const { name } = c.req.param()
    // `hasOwn` also turns away inherited names such as `constructor`, which a plain lookup would
    // find. `rank` ends here too, having no entry in `ACTIVITIES`.
    if (!Object.hasOwn(ACTIVITIES, name)) return c.notFound()
    const { steps, button, link } = ACTIVITIES[name]!
    const { emblem, title, call } = banners[name]!
    const content = html`<p class="quiet">${tr(call)}</p>
<img src="/pictures/cover/${emblem}-${name}.svg" alt="" style="display: block; width: 100%; height: 180px; margin: 20px 0; border-radius: 16px; object-fit: cover; object-position: 50% 20%">
<ol class="card" style="padding-left: 36px">${steps.map((step) => html`<li>${tr(step)}</li>`)}</ol>
<button onclick="pelmo.openDeepLink('${link}')">${tr(button)}</button>`
    return webPage(c, title, content, { hasBackButton: true })
  })

export const activities: CloudModule = {
  serve(api) {
    api.get('/v1/common/function/entrance/settings', {}, () => answer(entrance()))
  },
  serveSite: servePage,
}
