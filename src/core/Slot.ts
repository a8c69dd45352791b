import type { VNode } from 'preact'
import { doubtKeptFiles } from '../platform/offline/doubtKeptFiles'
import { hasNewerVersion } from '../platform/offline/hasNewerVersion'
import { Controller } from './Controller'
import { logError } from './log'
import { isCodeLost, loadCode } from './lostFiles'
import { OneShot } from './OneShot'
import { reportNoAnswer, retryOnceReachable } from './reachability'
import { computed, reactive, untracked } from './reactive'
import { untilTrue } from './untilTrue'
import { currentVisibility, openSeenWhile } from './upToDate'
import { whenTrue } from './whenTrue'

/** Holds a screen: loads its code, opens its controller, and offers a retry when either fails. */
export class Slot<C extends Controller = Controller, Input = unknown> extends Controller {
  readonly content = reactive<SlotContent<C>>({ at: 'loading' })
  private opened = new OneShot<C | null>()
  private onReady: ((it: C) => void) | null = null
  private stopWaitingForCut = () => {}

  constructor(
    private load: Load<Input, C>,
    private input: Input,
    /** Whether the screen can be seen. */
    private isSeen = currentVisibility(),
  ) {
    super()
    this.own(() => this.opened.complete(null))
    this.own(() => this.stopWaitingForCut())
    this.open()
  }

  /** Settles with the controller, or with null when the slot ended before it was there. */
  get ready(): Promise<C | null> {
    return this.opened.done
  }

  /** Settles once it shows its screen, or a way to try again. */
  get settled(): Promise<void> {
    return untilTrue(computed(() => this.content.value.at !== 'loading'))
  }

  /** Runs once the controller is there, and again for the one that replaces it after a failure. */
  whenReady(run: (it: C) => void) {
    this.onReady = run
    void this.ready.then((it) => it && this.onReady!(it))
  }

  private open(isSecondTry = false) {
    const known = loaded.get(this.load)
    if (known) this.fill(known)
    else void this.fetch(isSecondTry)
  }

  private async fetch(isSecondTry: boolean) {
    this.content.value = { at: 'loading' }
    if (isSecondTry) {
      doubtKeptFiles()
      // What is only slow still comes, and a cut may be noticed later.
      this.stopWaitingForCut()
      const reload = () => void (this.isWaitedFor() && reloadApp(this.isWaitedFor))
      this.stopWaitingForCut = whenTrue(computed(isCodeLost), reload)
    }
    // It may still come, and then shows. But nobody is held up by it.
    const stopWaiting = this.later(PATIENCE_MS, () => this.isMissing && this.fail('no answer'))
    try {
      const { default: arriving } = await loadCode(this.load)
      loaded.set(this.load, arriving)
      if (this.isMissing) this.fill(arriving)
    } catch (error) {
      // The server has only the newest version's code: trying again would fail for ever.
      if (isSecondTry && (await hasNewerVersion()) && (await reloadApp(this.isWaitedFor))) return
      if (!this.isMissing) return
      this.fail(error)
      this.own(retryOnceReachable(() => this.content.peek().at === 'failed' && this.open()))
      reportNoAnswer()
    } finally {
      stopWaiting()
    }
  }

  // Several tries may be running: the first that arrives is shown.
  private get isMissing() {
    return !this.isClosed && this.content.peek().at !== 'ready'
  }

  /** Who has gone on to another page, or is in a room by now, must not be torn out of it. */
  private isWaitedFor = () => this.isMissing && this.isSeen.peek()

  private fill(screen: Screen<Input, C>) {
    try {
      const it = untracked(() => this.own(openSeenWhile(this.isSeen, () => screen.open(this.input))))
      this.content.value = { at: 'ready', it, draw: () => screen.draw(it) }
      this.opened.complete(it)
    } catch (error) {
      this.fail(error)
    }
  }

  /** Call when the view cannot be drawn: shows a retry in its place, which opens a new controller. */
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
    this.opened = new OneShot()
    if (this.onReady) this.whenReady(this.onReady)
    this.open()
  }
}

/** A page, sheet, tab or section of a page: `open` makes its controller, `draw` its view. */
export interface Screen<Input, C extends Controller> {
  open(input: Input): C
  draw(it: C): VNode
}

export const screen = <Input, C extends Controller>(open: (input: Input) => C, draw: (it: C) => VNode) => ({
  open,
  draw,
})

/** Loads a screen's code: `() => import('./GiftSheet')`. */
export type Load<Input, C extends Controller = Controller> = () => Promise<{ default: Screen<Input, C> }>

type SlotContent<C> =
  { at: 'loading' } | { at: 'failed'; retry: () => void } | { at: 'ready'; it: C; draw: () => VNode }

// A page that is opened again must not wait for a promise.
const loaded = new WeakMap<Load<any, any>, Screen<any, any>>()

/** Loads a screen's code before it is needed. Errors are ignored, since the slot tries again. */
export async function preloadScreen(load: Load<any, any>): Promise<void> {
  if (loaded.has(load)) return
  try {
    loaded.set(load, (await loadCode(load)).default)
  } catch {}
}

/** For a screen whose code is loaded already: it opens without waiting. */
export function atHand<Input, C extends Controller>(ready: Screen<Input, C>): Load<Input, C> {
  const load = () => Promise.resolve({ default: ready })
  loaded.set(load, ready)
  return load
}

/** Whoever waits longer for a screen gets a way to try again. */
const PATIENCE_MS = 10_000

/** Loads the app anew, if that is still needed then. False: it goes on. */
let reloadApp = async (_isNeeded: () => boolean) => false
export const setReload = (reload: typeof reloadApp) => {
  reloadApp = reload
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
