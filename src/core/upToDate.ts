import { onNewHour } from './minuteClock'
import { onChange } from './onChange'
import { recoveryCount, unansweredCount } from './reachability'
import { type ReadonlySignal, reactive } from './reactive'

/**
 * Makes a load that repeats itself. After the first call it loads again when the server can be reached again, when its
 * page, tab or section is seen again, and when data that it shows has changed.
 */
export function upToDate<A>(
  ask: () => Promise<A>,
  { show, on = [], isCalm = false, isDaily = false }: Options<A> = {},
) {
  const isSeen = visibility
  let rounds = 0
  let [isWanted, hasEnded] = [false, false]
  let asking = 0
  let answeredAt = Number.NEGATIVE_INFINITY
  /** `isDoubtful`: the data may have changed. `isOld`: it has. */
  let [isDoubtful, isOld] = [false, false]
  /** The page was left and seen again since the last question: its answer may lack what was done meanwhile. */
  let isOvertaken = false
  let timer: ReturnType<typeof setTimeout> | undefined

  async function note<T>(answer: Promise<T>): Promise<T> {
    isWanted = true
    isOld = false
    isDoubtful = false
    isOvertaken = false
    asking++
    const before = unansweredCount.peek()
    try {
      return await answer
    } finally {
      asking--
      // Without an answer the data is as old as before.
      const isNew = unansweredCount.peek() === before && !isOvertaken
      answeredAt = isNew ? performance.now() : Number.NEGATIVE_INFINITY
      // It may lack what was doubted since it was asked for. Once it is shown: it would be dropped for the next one.
      if (isDoubtful && asking === 0 && !hasEnded) timer = setTimeout(look)
    }
  }

  /** Null: the answer was not shown, since it is outdated. */
  async function load(): Promise<A | null> {
    const round = ++rounds
    const answer = await note(ask())
    if (hasEnded || round !== rounds) return null
    show?.(answer)
    return answer
  }

  function look() {
    clearTimeout(timer)
    if (hasEnded || !isSeen.peek()) return
    if (isOld) return void load()
    if (!isDoubtful || asking > 0) return
    const rest = answeredAt + FRESH_MS - performance.now()
    if (rest > 0) timer = setTimeout(look, rest)
    else void load()
  }

  const doubt = () => {
    isDoubtful = isWanted
    look()
  }
  const ends = [
    onChange(isSeen, (isBack) => {
      isDoubtful = isWanted
      isOvertaken = isBack && asking > 0
      if (isBack) look()
    }),
    // Waits for those that retry a failed load, or it would load twice.
    onChange(recoveryCount, () => {
      isDoubtful = isWanted
      queueMicrotask(look)
    }),
    ...(isDaily ? [onNewHour(doubt)] : []),
    ...on.map((kind) =>
      onChanged(kind, () => {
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
  return Object.assign(load, {
    dispose,
    /** The data may have changed: loads as soon as it can be seen, though not within two seconds of its last answer. */
    freshen() {
      isWanted = true
      isDoubtful = true
      look()
    },
    /** The data has changed: loads as soon as it can be seen. */
    renew() {
      isWanted = true
      isOld = true
      look()
    },
    /** Counts another request's answer as its own, so that it does not load again right after. */
    note,
  })
}

/** Data that several pages show. Whoever changes it names it, and all that show it load again. */
export type DataKind =
  | 'follows'
  | 'blocks'
  | 'balance'
  | 'backpack'
  | 'wishes'
  | 'greetings'
  /** What the account's own settings say (`MyConfigModel`). */
  | 'settings'
  /** What was cooked in the emoji kitchen. */
  | 'dishes'
  /** What two people are to each other. */
  | 'relations'
  /** Whatever comes over the message connection: messages that were sent while it was cut are not sent again. */
  | 'connection'

/** Nothing loads again so soon after its last answer, unless its data has changed. */
const FRESH_MS = 2000

/** How often each kind of data has changed, as far as this device knows. */
const changes = new Map<DataKind, ReturnType<typeof reactive<number>>>()
function changesOf(kind: DataKind) {
  const count = changes.get(kind) ?? reactive(0)
  changes.set(kind, count)
  return count
}

/** For changes that this tab has applied already. */
export let tellOtherTabs: (kind: DataKind) => void = () => {}

/** What shows this kind of data in this tab loads again. */
export const noteChanged = (kind: DataKind) => void changesOf(kind).value++

/** Call once the server has confirmed a change: what shows this data loads again, in all tabs of this device. */
export function tellChanged(kind: DataKind) {
  noteChanged(kind)
  tellOtherTabs(kind)
}

/** Runs each time that such data has changed, whether it can be seen or not. */
export const onChanged = (kind: DataKind, run: () => void) => onChange(changesOf(kind), run)

/** Connects the tabs of this device, so that each learns what the others have changed. */
export function shareChanges(connection: { tell(kind: DataKind): void; listen(hear: (kind: DataKind) => void): void }) {
  tellOtherTabs = connection.tell
  connection.listen(noteChanged)
}

/** False while the app lies in the background. */
export const isAppSeen = reactive(globalThis.document?.hidden !== true)
globalThis.document?.addEventListener('visibilitychange', () => {
  isAppSeen.value = !document.hidden
})

const always = reactive(true)
let visibility: ReadonlySignal<boolean> = always

/** Whether the page, tab or section that is being opened can be seen. Call it in a field or the constructor. */
export const currentVisibility = () => visibility

/** Runs `open`. For all that is made inside, `currentVisibility()` is `isSeen`. */
export function openSeenWhile<T>(isSeen: ReadonlySignal<boolean>, open: () => T): T {
  const outer = visibility
  visibility = isSeen
  try {
    return open()
  } finally {
    visibility = outer
  }
}

/** For what outlives the page that makes it, and must not follow that page's visibility. */
export const openAlwaysVisible = <T>(open: () => T): T => openSeenWhile(always, open)

interface Options<A> {
  /** Gets each answer, unless a newer one was asked for meanwhile, or the page has closed. */
  show?: (answer: A) => void
  /** Loads again when one of these has changed. */
  on?: readonly DataKind[]
  /** Changed data waits until the page is seen again, so that nothing moves under the finger. */
  isCalm?: boolean
  /** It begins anew with each day: loads again each hour, as nobody tells where the server's day begins. */
  isDaily?: boolean
}
