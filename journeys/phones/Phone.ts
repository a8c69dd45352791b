/** What a `Phone` needs of each browser. */
export interface Engine {
  /** Opens an address. */
  go(address: string): Promise<unknown>
  back(): Promise<unknown>
  reload(): Promise<unknown>
  /** Runs a function in the page. Its result comes back as JSON. */
  run<Given extends unknown[], Result>(work: (...given: Given) => Result, ...given: Given): Promise<Awaited<Result>>
  press(x: number, y: number, ms: number): Promise<unknown>
  type(text: string): Promise<unknown>
  /** Puts a file into the page's file field. */
  giveFile(path: string): Promise<unknown>
  /** A screenshot, as PNG in base 64. */
  photograph(): Promise<string>
  close(): Promise<unknown>
}

/** A private window stores nothing, and supports less. */
export interface WindowKind {
  isPrivate?: boolean
}

const PATIENCE_MS = 60_000

/** A phone that journeys drive in the same way in each engine. Things are named by their text, label or a selector. */
export class Phone {
  constructor(private engine: Engine) {}

  go = (address: string) => this.engine.go(address)
  back = () => this.engine.back()
  reload = () => this.engine.reload()
  run: Engine['run'] = (work, ...given) => this.engine.run(work, ...given)
  type = (text: string) => this.engine.type(text)
  photograph = async () => Buffer.from(await this.engine.photograph(), 'base64')
  close = () => this.engine.close()

  tap = async (what: string, ms = 50) => this.engine.press(...(await this.placeAtRest(what)), ms)

  /** Taps a button that opens the gallery, and chooses a file. */
  async choose(what: string, path: string) {
    // A driven browser opens no gallery, and may say at once that nothing was chosen.
    await this.engine.run(() => {
      HTMLInputElement.prototype.click = () => {}
    })
    await this.tap(what)
    await this.engine.giveFile(path)
  }

  private async placeAtRest(what: string) {
    let [before, place] = [await this.see(what), await this.see(what)]
    while (String(place) !== String(before)) [before, place] = [place, await this.see(what)]
    return place
  }

  /** Waits until something can be tapped, and gives its place. */
  async see(what: string): Promise<[x: number, y: number]> {
    for (const end = Date.now() + PATIENCE_MS; Date.now() < end; ) {
      await new Promise((later) => setTimeout(later, 50))
      // While a page loads, nothing can run in it.
      const place = await this.engine.run(placeOf, what).catch(() => null)
      if (place) return place
    }
    const words = await this.engine.run(() => document.getElementById('app')?.textContent).catch(String)
    throw new Error(`"${what}" never came. There is: ${words}`)
  }
}

/** Runs in the page: the middle of what can be tapped there; null: nothing yet. */
function placeOf(what: string): [number, number] | null {
  const ownWords = (one: Element) =>
    [...one.childNodes]
      .map((part) => (part instanceof Text ? part.data : ''))
      .join('')
      .trim()
  const isIt = (one: Element) =>
    !one.closest('.is-entering, .is-leaving') && // takes no taps yet, or none any more
    (/^[.#[]/.test(what)
      ? one.matches(what)
      : [one.getAttribute('placeholder'), one.ariaLabel, ownWords(one)].includes(what))
  for (const one of [...document.querySelectorAll('*')].filter(isIt).reverse()) {
    const { left, top, width, height } = one.getBoundingClientRect()
    const [x, y] = [left + width / 2, top + height / 2]
    const hit = document.elementFromPoint(x, y)
    // What has just come takes no taps yet: they go to the ground below all pages.
    const isPart = hit?.closest('.layer, .outside-page') && hit.contains(one)
    if (hit && (one.contains(hit) || isPart)) return [Math.round(x), Math.round(y)]
  }
  return null
}
