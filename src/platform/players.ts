/**
 * A pool of audio elements. An iPhone lets one start by itself only if a tap has started it before: so the first tap
 * starts them all, with nothing to play yet, and they are used again and again.
 */

/** Enough for the eight others on a room's seats, and two clips. */
const COUNT = 10
const LOOK_MS = 1000

const idle: HTMLAudioElement[] = []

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
  addEventListener('click', startVoices, { capture: true })
}

export const takePlayer = () => idle.pop() ?? new Audio()

export function givePlayerBack(player: HTMLAudioElement) {
  voices.delete(player)
  if (voices.size === 0) clearInterval(timer)
  player.pause()
  player.srcObject = null
  player.removeAttribute('src')
  player.load() // frees what it had loaded
  player.volume = 1
  player.muted = false
  idle.push(player)
}

/**
 * The live voices of a room. They sound as long as they are here: one that the browser did not let start, or that a
 * phone call has paused, is started again with the next tap, and otherwise within a second. Clips wait for a tap.
 */
const voices = new Set<HTMLAudioElement>()
let areVoicesMuted = false
let timer: ReturnType<typeof setInterval> | undefined

export function playVoice(player: HTMLAudioElement, stream: MediaStream) {
  if (voices.size === 0) timer = setInterval(startVoices, LOOK_MS)
  voices.add(player)
  player.srcObject = stream
  player.muted = areVoicesMuted
  startVoices()
}

function startVoices() {
  for (const player of voices) if (player.paused) player.play().catch(() => {}) // tried again
}

/** Silences the live voices, also those that come later. */
export function muteVoices(areMuted: boolean) {
  areVoicesMuted = areMuted
  for (const player of voices) player.muted = areMuted
}
