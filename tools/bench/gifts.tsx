// Videos of gifts over whatever is open, and the same files in a bare <video>; a panel of 60 gifts, and an empty sheet.
import { render } from 'preact'
import { GiftEffectPlayer } from '../../src/gift/effects/GiftEffectPlayer'
import { GiftEffectPlayerView } from '../../src/gift/effects/GiftEffectPlayerView'
import { giftManager } from '../../src/gift/effects/GiftManager'
import { GiftService } from '../../src/gift/GiftService'
import { GiftPanelController } from '../../src/gift/panel/GiftPanelController'
import { GiftPanelView } from '../../src/gift/panel/GiftPanelView'
import { GiftInfoModel, GiftPanelModel, GiftPanelTabModel } from '../../src/models/gift'
import { ApiResponse } from '../../src/net/ApiResponse'
import { showSheet } from '../../src/ui/layers/open'
import { atRest } from './kit/atRest'

const ROSE = 1
const GIFTS = 60

const place = document.body.appendChild(document.createElement('div'))
place.className = 'pointer-events-none fixed inset-0 z-50'

const player = new GiftEffectPlayer()
export const showPlayer = () => render(<GiftEffectPlayerView player={player} />, place)

/** What goes to be joined: the first frame tells how long it took, all of them how many were drawn. */
let frames: number[] = []
const { postMessage } = Worker.prototype
Worker.prototype.postMessage = function (order: object, ...more: any[]) {
  if (order && typeof order === 'object' && 'frame' in order) frames.push(performance.now())
  postMessage.call(this, order, ...more)
}

async function until(isSo: () => boolean) {
  while (!isSo()) await new Promise((soon) => setTimeout(soon, 5))
}

export async function playEffect() {
  frames = []
  const from = performance.now()
  await player.playGift(ROSE)
  await until(() => !player.playing.peek())
  return { count: frames.length, wait: frames[0]! - from }
}

/** Until the end, or only until the first frame is there. */
export async function playPlainly(isWhole = true) {
  const from = performance.now()
  const file = await giftManager().getEffectFile(ROSE)
  const video = document.createElement('video')
  let first = 0
  video.muted = true
  video.requestVideoFrameCallback!(() => {
    first = performance.now()
  })
  const address = URL.createObjectURL(file)
  video.src = address
  place.append(video)
  await video.play()
  await until(() => (isWhole ? video.ended : first > 0))
  video.removeAttribute('src')
  video.load()
  video.remove()
  URL.revokeObjectURL(address)
  return first - from
}

/** Videos run this many times faster: to see what many of them leave behind. */
export function hurry(rate: number) {
  const { play } = HTMLMediaElement.prototype
  HTMLMediaElement.prototype.play = function () {
    this.playbackRate = rate
    return play.call(this)
  }
}

class ManyGifts extends GiftService {
  override async fetchPanel() {
    const gifts = Array.from({ length: GIFTS }, (_, at) =>
      GiftInfoModel.of({
        t: 1,
        id: at + 1,
        name: `礼物${at}`,
        price: at,
        icon: `${location.origin}/pictures/gift/rose.webp`,
      }),
    )
    return ApiResponse.success(
      GiftPanelModel.of({ tabs: [GiftPanelTabModel.of({ tabId: 1, tabName: '热门', gifts })] }),
    )
  }
  override fetchBackpack = async () => ApiResponse.success([])
}
const panel = new GiftPanelController({
  service: new ManyGifts('private', 1, { isClosed: false }),
  receivers: [1],
  pageName: '',
})
await panel.load()

/** Milliseconds until a sheet stands there. */
async function openSheet(draw: Parameters<typeof showSheet>[1]) {
  const nextFrame = () => new Promise(requestAnimationFrame)
  await nextFrame()
  const from = performance.now()
  let close = () => {}
  void showSheet('bench_sheet', (sheet) => {
    close = () => sheet.close()
    return draw(sheet)
  })
  await nextFrame()
  await nextFrame()
  const took = performance.now() - from
  await atRest()
  close()
  await atRest()
  return took
}

export const openPanel = () => openSheet(() => <GiftPanelView panel={panel} topUpScene="" />)
export const openEmpty = () => openSheet(() => <section class="h-300 rounded-t-16 bg-sheet" />)
