/** What a browser has to do for a `Phone`. */
export interface Engine {
  /** Goes where somebody goes by typing an address. */
  go(address: string): Promise<unknown>
  back(): Promise<unknown>
  reload(): Promise<unknown>
  /** Runs in the page, and gives what comes out of it as JSON. */
  run<Given extends unknown[], Result>(work: (...given: Given) => Result, ...given: Given): Promise<Awaited<Result>>
  press(x: number, y: number, ms: number): Promise<unknown>
  type(text: string): Promise<unknown>
  /** Puts a file into the field for files. */
  giveFile(path: string): Promise<unknown>
  /** What is to be seen, as a PNG in base 64. */
  photograph(): Promise<string>
  close(): Promise<unknown>
}

/** A private window keeps nothing, and less works in it. */
export interface Kind {
  isPrivate?: boolean
}

const PATIENCE_MS = 60_000

/** Somebody's phone, the same in each engine. Things are named by their words, their label or a selector. */
export class Phone {
  constructor(private engine: Engine) {}

  go = (address: string) => this.engine.go(address)
  back = () => this.engine.back()
  reload = () => this.engine.reload()
  run: Engine['run'] = (work, ...given) => this.engine.run(work, ...given)
  type = (text: string) => this.engine.type(text)
  photograph = async () => Buffer.from(await this.engine.photograph(), 'base64')
  close = () => this.engine.close()

  tap = async (what: string, ms = 50) => this.engine.press(...(await this.whereItRests(what)), ms)

  /** Taps what opens the gallery, and takes a file from there. */
  async choose(what: string, path: string) {
    // A driven browser opens no gallery, and may say at once that nothing was chosen.
    await this.engine.run(() => {
      HTMLInputElement.prototype.click = () => {}
    })
    await this.tap(what)
    await this.engine.giveFile(path)
  }

  private async whereItRests(what: string) {
    let [before, place] = [await this.see(what), await this.see(what)]
    while (String(place) !== String(before)) [before, place] = [place, await this.see(what)]
    return place
  }

  /** Waits until it can be tapped, and tells where. */
  async see(what: string): Promise<[x: number, y: number]> {
    for (const end = Date.now() + PATIENCE_MS; Date.now() < end; ) {
      await new Promise((later) => setTimeout(later, 50))
      // While a page is on its way there is none to look at.
      const place = await this.engine.run(placeOf, what).catch(() => null)
      if (place) return place
    }
    const words = await this.engine.run(() => document.getElementById('app')?.textContent).catch(String)
    throw new Error(`"${what}" never came. There is: ${words}`)
  }
}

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
