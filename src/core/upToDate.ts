import { onChange } from './onChange'
import { recoveries, silences } from './reach'
import { type ReadonlySignal, reactive } from './reactive'

/** What pages show on which an own action may stand elsewhere: each has a name for those who change it. */
export type Subject =
  | 'follows'
  | 'blocks'
  | 'balance'
  | 'backpack'
  | 'wishes'
  | 'greetings'
  /** What two people are to each other. */
  | 'relations'
  /** All that comes as a message: the line stands again, and what was told meanwhile is not told twice. */
  | 'line'

/** Nothing is asked again so soon after its answer, save for what has changed since. */
const FRESH_MS = 2000

/** How often each has changed, as far as this device knows. */
const changes = new Map<Subject, ReturnType<typeof reactive<number>>>()
function changesOf(subject: Subject) {
  const count = changes.get(subject) ?? reactive(0)
  changes.set(subject, count)
  return count
}

/** For what this tab knows already. */
export let tellOtherTabs: (subject: Subject) => void = () => {}

/** Whoever shows it in this tab asks anew. */
export const noteChanged = (subject: Subject) => void changesOf(subject).value++

/** Call it once the server has taken it: whoever shows it asks anew, in the other tabs of this device as well. */
export function tellChanged(subject: Subject) {
  noteChanged(subject)
  tellOtherTabs(subject)
}

/** Runs each time that it has changed, seen or not. */
export const onChanged = (subject: Subject, run: () => void) => onChange(changesOf(subject), run)

/** Opens the line on which tabs tell each other what has changed. */
export function shareChanges(line: { tell(subject: Subject): void; listen(hear: (subject: Subject) => void): void }) {
  tellOtherTabs = line.tell
  line.listen(noteChanged)
}

/** False while the app lies in the background. */
export const isAppSeen = reactive(globalThis.document?.hidden !== true)
globalThis.document?.addEventListener('visibilitychange', () => {
  isAppSeen.value = !document.hidden
})

const always = reactive(true)
let place: ReadonlySignal<boolean> = always

/** Whether the page, tab or section can be seen that opens now. Ask while it opens. */
export const isSeenHere = () => place

/** Opens something that can be seen while `isSeen` says so. */
export function openSeenWhile<T>(isSeen: ReadonlySignal<boolean>, open: () => T): T {
  const outer = place
  place = isSeen
  try {
    return open()
  } finally {
    place = outer
  }
}

/** Opens something that outlives whatever opens it. */
export const openForLong = <T>(open: () => T): T => openSeenWhile(always, open)

interface Options {
  /** What it shows beside what others change. */
  on?: readonly Subject[]
  /** What one does on it changes nothing under one's finger: it waits until it is seen again. */
  isCalm?: boolean
}

/**
 * A load whose answer others can change. Asked once, it is asked again by itself, quietly: when the server can be reached
 * again, when the page, tab or section that opens now is seen again, and when one of its subjects has changed.
 */
export function upToDate<R>(load: () => Promise<R>, { on = [], isCalm = false }: Options = {}) {
  const isSeen = place
  let [isWanted, hasEnded] = [false, false]
  let asking = 0
  let answeredAt = Number.NEGATIVE_INFINITY
  /** It may have changed; it has changed. */
  let [isDoubtful, isOld] = [false, false]
  let timer: ReturnType<typeof setTimeout> | undefined

  async function note<T>(answer: Promise<T>): Promise<T> {
    isWanted = true
    isOld = false
    isDoubtful = false
    asking++
    const before = silences.peek()
    try {
      return await answer
    } finally {
      asking--
      // Of what got no answer nothing is known.
      answeredAt = silences.peek() === before ? performance.now() : Number.NEGATIVE_INFINITY
    }
  }

  const ask = () => note(load())

  function look() {
    clearTimeout(timer)
    if (hasEnded || !isSeen.peek()) return
    if (isOld) return void ask()
    if (!isDoubtful || asking > 0) return
    const rest = answeredAt + FRESH_MS - performance.now()
    if (rest > 0) timer = setTimeout(look, rest)
    else void ask()
  }

  const ends = [
    onChange(isSeen, (isBack) => {
      isDoubtful = isWanted
      if (isBack) look()
    }),
    // After those who try again what failed: it is not asked for twice.
    onChange(recoveries, () => {
      isDoubtful = isWanted
      queueMicrotask(look)
    }),
    ...on.map((subject) =>
      onChanged(subject, () => {
        isOld = isWanted
        if (!isCalm) look()
      }),
    ),
    () => clearTimeout(timer),
  ]
  const dispose = () => {
    hasEnded = true
    for (const end of ends) end()
  }
  return Object.assign(ask, {
    dispose,
    /** Asks as soon as it can be seen, unless an answer is on its way or has just come. */
    freshen() {
      isWanted = true
      isDoubtful = true
      look()
    },
    /** What it shows has changed: asks as soon as it can be seen. */
    renew() {
      isWanted = true
      isOld = true
      look()
    },
    /** Takes an answer that came another way for its own. */
    note,
  })
}
