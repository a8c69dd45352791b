import type { VNode } from 'preact'
import { isReplaced } from '../platform/offline/isReplaced'
import { Controller } from './Controller'
import { logError } from './log'
import { OneShot } from './OneShot'
import { doubtReach, expectAnswer, onceReached } from './reach'
import { reactive, untracked } from './reactive'
import { isSeenHere, openSeenWhile } from './upToDate'

/** A page, a sheet, a tab or a section of a page: a controller, and how it is drawn. */
export interface Screen<Input, C extends Controller> {
  open(input: Input): C
  draw(it: C): VNode
}

export const screen = <Input, C extends Controller>(open: (input: Input) => C, draw: (it: C) => VNode) => ({
  open,
  draw,
})

/** Brings a screen's code: `() => import('./GiftSheet')`. */
export type Load<Input, C extends Controller = Controller> = () => Promise<{ default: Screen<Input, C> }>

export type SlotContent<C> =
  { at: 'loading' } | { at: 'failed'; retry: () => void } | { at: 'ready'; it: C; draw: () => VNode }

// Code that came once is there at once: a page opened again must not wait for a promise.
const arrived = new WeakMap<Load<any, any>, Screen<any, any>>()

/** Fetches a screen's code before it is asked for. Trouble is no trouble yet: the slot will try again. */
export async function fetchAhead(load: Load<any, any>): Promise<void> {
  if (arrived.has(load)) return
  try {
    arrived.set(load, (await load()).default)
  } catch {}
}

/** A loader for a screen that is at hand. */
export function atHand<Input, C extends Controller>(ready: Screen<Input, C>): Load<Input, C> {
  const load = () => Promise.resolve({ default: ready })
  arrived.set(load, ready)
  return load
}

/** A place for a screen whose code comes later. What cannot be shown leaves a way to try again. */
export class Slot<C extends Controller = Controller, Input = unknown> extends Controller {
  readonly content = reactive<SlotContent<C>>({ at: 'loading' })
  private arrival = new OneShot<C | null>()
  private greeting: ((it: C) => void) | null = null

  constructor(
    private load: Load<Input, C>,
    private input: Input,
    /** Whether what stands here can be seen. */
    private isSeen = isSeenHere(),
  ) {
    super()
    this.own(() => this.arrival.complete(null))
    this.open()
  }

  /** The controller inside, or null when this place ended before it came. */
  get ready(): Promise<C | null> {
    return this.arrival.done
  }

  /** Runs with what is inside as soon as it is there, and again with what takes its place after a failure. */
  greet(run: (it: C) => void) {
    this.greeting = run
    void this.ready.then((it) => it && this.greeting!(it))
  }

  private open(isSecondTry = false) {
    const known = arrived.get(this.load)
    if (known) this.fill(known)
    else void this.fetch(isSecondTry)
  }

  private async fetch(isSecondTry: boolean) {
    this.content.value = { at: 'loading' }
    const hasEnded = this.own(expectAnswer(() => this.failUntilReached('no answer')))
    try {
      const { default: arriving } = await this.load()
      arrived.set(this.load, arriving)
      if (this.isMissing) this.fill(arriving)
    } catch (error) {
      // Whoever tries again would do so for ever: only the newest version has this page.
      if (isSecondTry && (await isReplaced())) location.reload()
      else if (this.isMissing) {
        this.failUntilReached(error)
        doubtReach()
      }
    } finally {
      hasEnded()
    }
  }

  // Of several tries the first that arrives fills the place.
  private get isMissing() {
    return !this.isClosed && this.content.peek().at !== 'ready'
  }

  private failUntilReached(error: unknown) {
    this.fail(error)
    this.own(onceReached(() => this.content.peek().at === 'failed' && this.open()))
  }

  private fill(screen: Screen<Input, C>) {
    try {
      const it = untracked(() => this.own(openSeenWhile(this.isSeen, () => screen.open(this.input))))
      this.content.value = { at: 'ready', it, draw: () => screen.draw(it) }
      this.arrival.complete(it)
    } catch (error) {
      this.fail(error)
    }
  }

  /** What is here cannot be shown. It lives on, and may have better news for whoever tries again. */
  fail(error: unknown) {
    logError(`页面加载失败: ${error}`, 'route')
    const content = this.content.peek()
    if (content.at === 'failed') return
    this.content.value = {
      at: 'failed',
      retry: () => (content.at === 'ready' ? this.replace(content.it) : this.open(true)),
    }
  }

  private replace(broken: C) {
    broken.dispose()
    this.arrival = new OneShot()
    if (this.greeting) this.greet(this.greeting)
    this.open()
  }
}

class Plain<Input> extends Controller {
  constructor(readonly input: Input) {
    super()
  }
}

/** A screen that needs no controller of its own. */
export const plainScreen = <Input>(draw: (input: Input) => VNode) =>
  screen(
    (input: Input) => new Plain(input),
    (it) => draw(it.input),
  )
