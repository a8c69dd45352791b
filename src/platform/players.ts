/**
 * A pool of audio elements. An iPhone lets one start by itself only if a tap has started it before: so the first tap
 * starts them all, with nothing to play yet, and they are used again and again.
 */

/** Enough for the eight others on a room's seats, and two clips. */
const COUNT = 10

const idle: HTMLAudioElement[] = []
/** Players that the browser did not let start: the next tap starts them. */
const refused = new Set<HTMLAudioElement>()

/** Call at the start of the app, before the first tap. */
export function unlockPlayers() {
  const unlock = () => {
    while (idle.length < COUNT) idle.push(new Audio())
    for (const player of idle) {
      player.play().catch(() => {}) // it has nothing to play
      player.pause()
    }
  }
  addEventListener('click', unlock, { capture: true, once: true })
  addEventListener(
    'click',
    () => {
      for (const player of refused) void start(player)
    },
    { capture: true },
  )
}

export const takePlayer = () => idle.pop() ?? new Audio()

export function givePlayerBack(player: HTMLAudioElement) {
  refused.delete(player)
  player.pause()
  player.srcObject = null
  player.removeAttribute('src')
  player.load() // frees what it had loaded
  player.volume = 1
  idle.push(player)
}

/** Plays a live voice: at once, or from the next tap on if the browser refuses. */
export function playStream(player: HTMLAudioElement, stream: MediaStream) {
  player.srcObject = stream
  void start(player)
}

async function start(player: HTMLAudioElement) {
  refused.delete(player)
  try {
    await player.play()
  } catch (error) {
    const isWanted = player.srcObject !== null
    if (isWanted && (error as Error).name === 'NotAllowedError') refused.add(player)
  }
}
