// What a sky full of balloons costs, and how soon a letter and a voice are there after a tap.
import { lateFrames } from './kit/lateFrames.mjs'
import { noteTraffic } from './kit/noteTraffic.mjs'
import {
  fully,
  inTurns,
  median,
  newPhone,
  openPart,
  openSignedIn,
  sideBySide,
  signInByHand,
  slowDown,
  times,
  workMeter,
} from './kit/phone.mjs'

const LOOK_MS = fully(2000)
/** Under a covered page seconds are looked at one by one: in some the browser tidies up its memory. */
const SECONDS = 9
/** Whatever the server says of the day is said by then. */
const REST_MS = fully(2000)

async function openHome(world) {
  const opened = await openSignedIn(world, 'home')
  const { page } = opened
  await page.evaluate(() => globalThis.inside.openHome())
  await page.waitForTimeout(REST_MS)
  return opened
}

/** How long the main thread works in a second, in milliseconds. */
async function workIn({ page }) {
  await slowDown(page)
  const during = await workMeter(page, 'TaskDuration')
  return async (lookMs) => (await during(() => page.waitForTimeout(lookMs))) / (lookMs / 1000)
}

async function measureRest(world) {
  const [sky, plain, other] = await Promise.all([openHome(world), openPart(world, 'home'), openSignedIn(world, 'home')])
  await plain.page.evaluate(() => globalThis.inside.showPlainSky())
  await other.page.evaluate(() => globalThis.inside.openWithoutSky())
  const [skyWork, plainWork, otherWork] = [await workIn(sky), await workIn(plain), await workIn(other)]
  const work = await sideBySide(
    3,
    () => skyWork(LOOK_MS),
    () => plainWork(LOOK_MS),
  )
  const late = await inTurns(
    3,
    async () => (await lateFrames(sky.page)).late,
    async () => (await lateFrames(plain.page)).late,
  )
  await sky.page.evaluate(() => void globalThis.inside.navigateTo('/setting'))
  await sky.page.locator('.is-covered[data-name="/main"]').waitFor({ state: 'attached' })
  await sky.page.waitForTimeout(REST_MS)
  const covered = await sideBySide(
    SECONDS,
    () => skyWork(1000),
    () => otherWork(1000),
  )
  for (const { context } of [sky, plain, other]) await context.close()
  return { work, late, covered }
}

/** Milliseconds from a click until `selector` is drawn. */
const watchFor = (page, selector) =>
  page.evaluate((selector) => {
    globalThis.shown = new Promise((done) => {
      const wait = ({ timeStamp }) => {
        const look = () => {
          if (!document.querySelector(selector)) return requestAnimationFrame(look)
          // A message comes right after this frame, before any timer that others have set.
          const { port1, port2 } = new MessageChannel()
          port1.onmessage = () => done(performance.now() - timeStamp)
          port2.postMessage(null)
        }
        requestAnimationFrame(look)
      }
      addEventListener('click', wait, { once: true, capture: true })
    })
  }, selector)

/** Catches a balloon: how long after its flight the letter lies still with its words, in milliseconds. */
async function unfoldLetter() {
  const nextFrame = () => new Promise(requestAnimationFrame)
  const isReadable = () => {
    const paper = document.querySelector('.has-landed .letter-words')?.closest('article')
    return paper?.getAnimations().every(({ playState }) => playState !== 'running')
  }
  document.querySelector('.sky-balloon').click()
  while (!document.querySelector('.letter-balloon')) await nextFrame()
  await document.querySelector('.letter-balloon').getAnimations()[0].finished
  const from = performance.now()
  while (!isReadable()) await nextFrame()
  return performance.now() - from
}

async function measureTaps({ context, page }) {
  await slowDown(page)
  const closeAll = async () => {
    await page.waitForTimeout(400)
    await page.evaluate(() => {
      const { layers } = globalThis.inside
      while (layers.value.length > 1) layers.value.at(-1).close()
    })
    await page.waitForTimeout(400)
  }
  await page.evaluate(() => {
    const button = document.body.appendChild(document.createElement('button'))
    button.id = 'options'
    button.style.cssText = 'position: fixed; inset: 0 auto auto 0; width: 40px; height: 40px'
    button.onclick = globalThis.inside.showOptions
  })
  const after = async (selector, target) => {
    await watchFor(page, selector)
    const [x, y] = await page.evaluate((target) => {
      const places = [...document.querySelectorAll(target)].map((one) => {
        const { left, top, width, height } = one.getBoundingClientRect()
        return [left + width / 2, top + height / 2]
      })
      return places.find(([x, y]) => document.elementFromPoint(x, y)?.closest(target))
    }, target)
    await page.touchscreen.tap(x, y) // a finger leaves the focus on what it has touched
    const took = await page.evaluate(() => globalThis.shown)
    await closeAll()
    return took
  }
  const flight = () => after('.letter-balloon', '.sky-balloon')
  const options = () => after('[data-name="/more_options_sheet"] button', '#options')
  await flight()
  await options()
  const taken = await inTurns(5, flight, options)
  const letters = await times(3, async () => {
    const took = await page.evaluate(unfoldLetter)
    await closeAll()
    return took
  })
  await context.close()
  return { taken, letter: median(letters) }
}

/** Kilobytes of the first page: its code, which brings its pictures along, and what it asks for besides. */
async function measureWeight({ browser, origin }) {
  const context = await newPhone(browser)
  const travelled = noteTraffic(context, (request) =>
    /\/code\/main-|\/assets\/images\/(home|tab)\//.test(request.url()),
  )
  const page = await context.newPage()
  await signInByHand(page, origin)
  await page.waitForFunction(() => {
    const pictures = [...document.querySelectorAll('.sky-balloon img')]
    return pictures.length > 0 && pictures.every(({ complete }) => complete)
  })
  const kilobytes = await travelled()
  await context.close()
  return kilobytes
}

/** Milliseconds from a tap on a voice until it sounds. */
async function measureVoice({ context, page }, world) {
  await slowDown(page)
  const sound = (isPlain) => (at) =>
    page.evaluate(
      async ([isPlain, address]) => {
        const sounds = new Promise((done) => {
          const { play } = HTMLMediaElement.prototype
          HTMLMediaElement.prototype.play = function () {
            HTMLMediaElement.prototype.play = play
            this.addEventListener('playing', () => done(performance.now()), { once: true })
            return play.call(this)
          }
        })
        const from = performance.now()
        if (isPlain) {
          const audio = new Audio(address)
          void audio.play()
          const took = (await sounds) - from
          audio.pause()
          return took
        }
        const voice = globalThis.inside.makeVoice()
        void voice.toggle(address)
        const took = (await sounds) - from
        voice.dispose()
        return took
      },
      [isPlain, `${world.benchOrigin}/voices/10006.wav?${isPlain}${at}`],
    )
  await sound(true)('first')
  let at = 0
  const figures = await inTurns(
    5,
    () => sound(false)(++at),
    () => sound(true)(++at),
  )
  await context.close()
  return figures
}

/** What needs no quiet, one after the other: five pages that open at once would wait for each other. */
async function prepare(world) {
  const weight = await measureWeight(world)
  return { weight, home: await openHome(world), player: await openSignedIn(world, 'home') }
}

export default async function measureHome(world) {
  // Neither depends on what else the machine does, but for the frames, which come later.
  const [{ work, late, covered }, { weight, home, player }] = await Promise.all([measureRest(world), prepare(world)])
  const { taken, letter } = await measureTaps(home)
  const [voice, plainVoice] = await measureVoice(player, world)
  const line = (what, [ours, plain], unit, plainly, limit) => ({ what, ours, unit, beside: [plainly, plain], limit })
  return [
    line('main thread in a second of ten balloons, 4 × slower', work, 'ms', 'ten pictures alone', 10 * work[1]),
    line('late frames under ten balloons, 4 × slower', late, '%', 'ten pictures alone', late[1] + 1),
    line(
      'main thread in a second of a covered sky, 4 × slower',
      covered,
      'ms',
      'the page over it alone',
      covered[1] + 3,
    ),
    { what: 'what travels for the first sky', ours: weight, unit: 'kB', limit: 40 },
    // Two frames apart, nobody sees which was first.
    line('a balloon in flight after a tap, 4 × slower', taken, 'ms', 'a sheet of options', taken[1] + 33),
    { what: 'a letter after its flight, 4 × slower', ours: letter, unit: 'ms', limit: 100 },
    line('a voice after a tap, 4 × slower', [voice, plainVoice], 'ms', 'a bare <audio>', plainVoice + 100),
  ]
}
