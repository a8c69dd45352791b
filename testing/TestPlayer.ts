import { vi } from 'vitest'

/** Stands in for the browser's audio element. Whatever it loads is there at once. */
export class TestPlayer extends EventTarget {
  private static readonly all: TestPlayer[] = []
  paused = true
  muted = false
  ended = false
  currentTime = 0
  duration = 5
  srcObject: unknown = null
  private address = ''

  static install = () => void vi.stubGlobal('Audio', TestPlayer)

  /** What one hears now: the addresses of clips, and `live` for each voice that comes from elsewhere. */
  static heard = () =>
    TestPlayer.all
      .filter(({ paused, muted }) => !paused && !muted)
      .map((player) => (player.srcObject ? 'live' : player.src))
      .toSorted() // players are used again, in any order

  /** A phone call pauses whatever plays. */
  static interrupt() {
    for (const player of TestPlayer.all) player.pause()
  }

  constructor() {
    super()
    TestPlayer.all.push(this)
  }

  get src() {
    return this.address
  }
  set src(address: string) {
    this.address = address
    queueMicrotask(() => this.dispatchEvent(new Event('loadedmetadata')))
  }
  removeAttribute = () => void (this.address = '')
  load() {}
  async play() {
    this.paused = false
    this.dispatchEvent(new Event('playing'))
  }
  pause() {
    if (this.paused) return
    this.paused = true
    this.dispatchEvent(new Event('pause'))
  }
}
