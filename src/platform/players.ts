/**
 * Players of sound. An iPhone lets one start by itself only if a tap has started it before: so a tap starts all that may
 * be needed later, with nothing to play yet, and they are used again and again.
 */

/** The others on the seats of a room, and two clips. */
const COUNT = 10

const idle: HTMLAudioElement[] = []
/** Those that wait for a tap until they may be heard. */
const refused = new Set<HTMLAudioElement>()

/** Has to stand before the first tap. */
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
  player.load() // lets go of what it held
  player.volume = 1
  idle.push(player)
}

/** Plays a voice as it comes: at once, or from the next tap on. */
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
