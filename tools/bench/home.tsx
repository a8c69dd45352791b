import { assetUrl } from '../../src/core/assets'
import { LocalStore } from '../../src/core/LocalStore'
import { layers } from '../../src/core/layers'
import { clearStackTo } from '../../src/core/navigation'
import { find, findOrNull } from '../../src/core/services'
import type { HomePageController } from '../../src/home/HomePageController'
import { balloonImages } from '../../src/home/sky/balloonImages'
import { Voice } from '../../src/media/Voice'
import { showMoreOptionsSheet } from '../../src/ui/layers/showMoreOptionsSheet'

const MOST = 10

const soon = (ms: number) => new Promise((go) => setTimeout(go, ms))

/** The main page, for who has signed in, once all that greets people has been closed. */
export async function openHome() {
  callNobody()
  LocalStore.put('shown_balloon_guide', true)
  await find('SessionRoutines').runPostLoginTasks('')
  void clearStackTo('/main')
  do {
    await soon(300)
    while (layers.value.length > 1) layers.value.at(-1)!.close()
  } while (findOrNull('LaunchDialogQueue')?.isRunning !== false)
  await fillSky()
}

/** The sky is measured without the rooms that call whoever stays under it, once a day. */
function callNobody() {
  for (const shownAt of ['top_recommend_last_show_time', 'center_recommend_last_show_time'] as const) {
    LocalStore.put(shownAt, Math.floor(Date.now() / 1000))
  }
}

/** The same life of the app, on a page that no sky lies under. */
export async function openWithoutSky() {
  await find('SessionRoutines').runPostLoginTasks('')
  void clearStackTo('/setting')
}

/** Ten balloons, as many as there ever are, after others have come and gone. */
async function fillSky() {
  const home = (await find('MainPage').pages.value.home!.ready) as unknown as HomePageController
  const { balloons } = home.sky
  for (let round = 1; round <= 3; round++) {
    balloons.value = Array.from({ length: MOST }, (_, at) => {
      const like = balloons.value[at % balloons.value.length]!
      return { ...like, id: 1000 * round + at, isLeaving: false }
    })
    await soon(300)
  }
}

/** As many pictures that the browser moves, and nothing else. */
export function showPlainSky() {
  for (let at = 0; at < MOST; at++) {
    const picture = new Image(66, 80)
    picture.src = assetUrl(balloonImages[at]!)
    picture.style.cssText = `position:absolute;left:${30 * at}px;top:${60 * at}px`
    document.body.append(picture)
    picture.animate(
      { transform: ['none', 'translateY(-36px)'], opacity: [1, 0.5] },
      { duration: 6000, direction: 'alternate', iterations: Number.POSITIVE_INFINITY },
    )
  }
}

export const showOptions = () => void showMoreOptionsSheet({ onReport() {} })

/** What plays a voice, wherever one is tapped. */
export const makeVoice = () => new Voice()
