import { Controller } from './Controller'
import { logDebug, logError } from './log'
import { OneShot } from './OneShot'
import { batch, computed, type ReadonlySignal, reactive } from './reactive'
import { type Load, Slot } from './Slot'
import { isAppSeen } from './upToDate'

export type RouteAction = 'push' | 'pop' | 'replace' | 'remove'

export interface Route<L extends Layer = any> {
  load: Load<L>
  look?: 'page' | 'sheet' | 'dialog' | 'drawer'
  transition?: 'slide' | 'fade' | 'none'
  /** A name to open in its place, or nothing. */
  guard?(): string | undefined
  /** Whom or what it shows. One that is open for the same comes forward, and no second one is opened. */
  subjectOf?(opening: Opened): string
  /** Answers "back" in place of closing, from the first moment on. */
  onBack?(): void
  /** Sheets and dialogs: whether a tap outside closes them; true unless said otherwise. */
  isDismissible?: boolean
  /** How much they darken what lies below; half unless said otherwise. */
  barrierOpacity?: number
  /** What lies behind it is drawn and brought up to date all the same: it is about to be seen. */
  isAboutToGo?: boolean
  /** A sheet or dialog that nobody has asked for: it belongs to the page, and outlives a sheet that it happens to cover. */
  comesUnasked?: boolean
}

/** What a layer was opened with. */
export interface Opened {
  readonly arguments: unknown
  readonly parameters: Readonly<Record<string, string>>
}

/** A name's parts: `/room?id=5` is the page `/room`, for 5. */
export function readName(name: string) {
  const [path = '', query] = name.split('?')
  return { path, parameters: Object.fromEntries(new URLSearchParams(query)) as Opened['parameters'] }
}

/** One opened page, sheet or dialog. */
export class Layer<Arguments = unknown, Result = any> extends Controller implements Opened {
  private static last = 0

  /** New for each opening: the same page may stand twice. */
  readonly id = ++Layer.last
  /** Lies over all layers with a smaller one. It changes when the layer comes forward. */
  height = this.id
  /** What it was opened over: the two close together. A page stands for itself. */
  private base: Layer | null = null
  /** Without its query. */
  readonly path: string
  readonly arguments: Arguments
  readonly parameters: Readonly<Record<string, string>>
  private result = new OneShot<Result | undefined>()
  /** Settles once this layer has left the stack, with what it was closed with. */
  readonly closed = this.result.done
  /** Set by a page that answers "back" itself. */
  onBack: (() => void) | null = this.route.onBack ?? null
  /** Set while a panel is open inside: the phone's "back" closes that first. */
  closePanel: (() => void) | null = null
  /** Hears what else is wanted of it when it is opened again and comes forward. */
  onAskedAgain: ((parameters: Opened['parameters']) => void) | null = null
  private inside: Slot | null = null
  /** No other page covers it, and the app is in front. Sheets and dialogs cover nothing. */
  readonly isSeen = computed(() => isAppSeen.value && !stack.value.slice(stack.value.indexOf(this) + 1).some(covers))

  constructor(
    readonly name: string,
    input: Arguments,
    readonly route: Route,
  ) {
    super()
    this.arguments = input
    const { path, parameters } = readName(name)
    this.path = path
    this.parameters = parameters
  }

  // Made when the layer stands on the stack: a controller may open a dialog over itself at once.
  get slot(): Slot {
    this.inside ??= this.own(new Slot<Controller, any>(this.route.load, this, this.isSeen))
    return this.inside
  }

  /** Closes this layer, wherever it stands, with what it has opened over itself; once, and never the last page. */
  close = (result?: Result): void => {
    if (this.isClosed || !mayClose(this)) return
    batch(() => {
      closeOver(this)
      if (!this.isClosed) this.leave(result)
    })
  }

  private leave(result?: Result) {
    const isTop = stack.peek().at(-1) === this
    stack.value = stack.peek().filter((layer) => layer !== this)
    if (isTop) logDebug(`🔴 页面弹出: ${this.name}`, 'route')
    else logDebug(`🗑️ 页面移除: ${this.name}`, 'route')
    this.dispose()
    this.result.complete(result)
    notifyRouteListeners(isTop ? 'pop' : 'remove', this.name, this.arguments)
  }

  /** Whether it goes with `base`. */
  isOver(base: Layer): boolean {
    return this.base !== null && (this.base === base || this.base.isOver(base))
  }

  /** Opens `next` on top or, where it takes the place of `gone` and of what was opened over those, there. */
  static put(next: Layer, gone: readonly Layer[], action: 'push' | 'replace') {
    const ending = stack.peek().filter((layer) => gone.some((one) => layer === one || layer.isOver(one)))
    const staying = stack.peek().filter((layer) => !ending.includes(layer))
    const above = ending[0] ? staying.filter(({ height }) => height > ending[0]!.height) : []
    if (above.length > 0) next.height = ending[0]!.height
    if (!isPage(next)) next.base = staying.findLast((layer) => !next.route.comesUnasked || isPage(layer)) ?? null
    stack.value = [...staying.slice(0, staying.length - above.length), next, ...above]
    if (action === 'push') logDebug(`🟢 页面推入: ${next.name}`, 'route')
    else logDebug(`🔄 页面替换: ${gone.at(-1)?.name ?? null} → ${next.name}`, 'route')
    for (const layer of ending.toReversed()) layer.dispose()
    void next.slot
    notifyRouteListeners(action, next.name, next.arguments)
    for (const layer of ending.toReversed()) {
      layer.result.complete(undefined)
      if (action === 'push') notifyRouteListeners('remove', layer.name, layer.arguments)
    }
  }

  /** Brings a page that is open to the top, without what was opened over it. All others stay. */
  static raise(page: Layer) {
    batch(() => {
      closeOver(page)
      if (stack.peek().at(-1) === page) return
      page.height = ++Layer.last
      stack.value = [...stack.peek().filter((layer) => layer !== page), page]
      logDebug(`🔼 页面置顶: ${page.name}`, 'route')
      notifyRouteListeners('push', page.name, page.arguments)
    })
  }
}

function closeOver(base: Layer) {
  for (const layer of stack.peek().toReversed()) if (layer.isOver(base)) layer.close()
}

const stack = reactive<readonly Layer[]>([])

/** What stands open, oldest first. */
export const layers: ReadonlySignal<readonly Layer[]> = stack

export const isPage = (layer: Layer) => (layer.route.look ?? 'page') === 'page'

/** Whether what lies below counts as out of sight. */
export const covers = (layer: Layer) => isPage(layer) && !layer.route.isAboutToGo

// With no page left the screen would be blank.
const mayClose = (layer: Layer) => !isPage(layer) || stack.peek().some((other) => other !== layer && isPage(other))

type RouteListener = (action: RouteAction, name: string, input: unknown) => void
let listeners: readonly RouteListener[] = []

export function addRouteListener(hear: RouteListener): () => void {
  listeners = [...listeners, hear]
  return () => {
    listeners = listeners.filter((other) => other !== hear)
  }
}

function notifyRouteListeners(action: RouteAction, name: string, input: unknown) {
  for (const hear of listeners) {
    try {
      hear(action, name, input)
    } catch (error) {
      logError(`路由监听器执行错误: ${error}`, 'route')
    }
  }
}
