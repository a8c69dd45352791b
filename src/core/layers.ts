import { Controller } from './Controller'
import { logDebug, logError } from './log'
import { OneShot } from './OneShot'
import { type ReadonlySignal, reactive } from './reactive'
import { type Load, Slot } from './Slot'

export type RouteAction = 'push' | 'pop' | 'replace' | 'remove'

export interface Route<L extends Layer = any> {
  load: Load<L>
  look?: 'page' | 'sheet' | 'dialog' | 'drawer'
  transition?: 'slide' | 'fade' | 'none'
  /** A name to open in its place, or nothing. */
  guard?(): string | undefined
  /** A second one opens right over the first and closes what stood between them: the way back stays short. */
  opensOverOlder?: boolean
  /** Answers "back" in place of closing, from the first moment on. */
  onBack?(): void
  /** Sheets and dialogs: whether a tap outside closes them; true unless said otherwise. */
  isDismissible?: boolean
  /** How much they darken what lies below; half unless said otherwise. */
  barrierOpacity?: number
}

/** One opened page, sheet or dialog. */
export class Layer<Arguments = unknown, Result = any> extends Controller {
  private static last = 0

  /** New for each opening: the same page may stand twice. */
  readonly id = ++Layer.last
  /** Without its query. */
  readonly path: string
  readonly arguments: Arguments
  readonly parameters: Readonly<Record<string, string>>
  private result = new OneShot<Result | undefined>()
  /** Settles once this layer has left the stack, with what it was closed with. */
  readonly closed = this.result.done
  /** Set by a page that answers "back" itself. */
  onBack: (() => void) | null = this.route.onBack ?? null
  private inside: Slot | null = null

  constructor(
    readonly name: string,
    input: Arguments,
    readonly route: Route,
  ) {
    super()
    this.arguments = input
    const [path, query] = name.split('?')
    this.path = path!
    this.parameters = Object.fromEntries(new URLSearchParams(query))
  }

  // Made when the layer stands on the stack: a controller may open a dialog over itself at once.
  get slot(): Slot {
    this.inside ??= this.own(new Slot<Controller, any>(this.route.load, this))
    return this.inside
  }

  /** Closes this layer, wherever it stands; once, and never the last page. */
  close = (result?: Result): void => {
    if (this.isClosed || !mayClose(this)) return
    const isTop = stack.peek().at(-1) === this
    stack.value = stack.peek().filter((layer) => layer !== this)
    if (isTop) logDebug(`🔴 页面弹出: ${this.name}`, 'route')
    else logDebug(`🗑️ 页面移除: ${this.name}`, 'route')
    this.dispose()
    this.result.complete(result)
    notifyRouteListeners(isTop ? 'pop' : 'remove', this.name, this.arguments)
  }

  /** Puts `top` on the stack in place of `gone`. */
  static put(top: Layer, gone: readonly Layer[], action: 'push' | 'replace') {
    stack.value = [...stack.peek().filter((layer) => !gone.includes(layer)), top]
    if (action === 'push') logDebug(`🟢 页面推入: ${top.name}`, 'route')
    else logDebug(`🔄 页面替换: ${gone.at(-1)?.name ?? null} → ${top.name}`, 'route')
    for (const layer of gone.toReversed()) layer.dispose()
    void top.slot
    notifyRouteListeners(action, top.name, top.arguments)
    for (const layer of gone.toReversed()) {
      layer.result.complete(undefined)
      if (action === 'push') notifyRouteListeners('remove', layer.name, layer.arguments)
    }
  }
}

const stack = reactive<readonly Layer[]>([])

/** What stands open, oldest first. */
export const layers: ReadonlySignal<readonly Layer[]> = stack

export const isPage = (layer: Layer) => (layer.route.look ?? 'page') === 'page'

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
