import { Controller } from './Controller'
import { Listeners } from './Listeners'
import { logDebug } from './log'
import { OneShot } from './OneShot'
import { batch, computed, type ReadonlySignal, reactive } from './reactive'
import { type Load, Slot } from './Slot'
import { isAppSeen } from './upToDate'

// The open pages, sheets and dialogs, one above the other, and how each of them opens and closes.

type RouteAction = 'push' | 'pop' | 'replace' | 'remove'

/** How a page, sheet or dialog opens, looks and closes. */
export interface Route<L extends Layer = any> {
  load: Load<L>
  look?: 'page' | 'sheet' | 'dialog' | 'drawer'
  transition?: 'slide' | 'fade' | 'none'
  /** Names a page to open instead; undefined opens this one. */
  guard?(): string | undefined
  /** Whom or what it shows. A page that is open for the same comes to the top instead of a second one. */
  shownId?(opening: Opened): string
  /** Runs on "back" instead of closing, also while the code still loads. */
  onBack?(): void
  /** Sheets and dialogs: whether a tap outside closes them; true unless said otherwise. */
  isDismissible?: boolean
  /** How much they darken what lies below; half unless said otherwise. */
  barrierOpacity?: number
  /** It will close soon, as the splash page does: what lies below is drawn and refreshed already. */
  isAboutToGo?: boolean
  /** Sheets and dialogs that have nothing to do with the page below: when that closes they stay, with all over them. */
  outlivesPage?: boolean
  /** Pages: what is done there is for the page below, such as a crop. While it is in use, so is that page. */
  isForPageBelow?: boolean
  /** Sheets and dialogs: it closes once this is aborted, as the `signal` of what it asks about. */
  until?: AbortSignal
}

/** What a layer was opened with. */
export interface Opened {
  readonly arguments: unknown
  readonly parameters: Readonly<Record<string, string>>
}

/** Splits a route name: `/room?id=5` is the path `/room` with the parameter `id`. */
export function readName(name: string) {
  const [path = '', query] = name.split('?')
  return { path, parameters: Object.fromEntries(new URLSearchParams(query)) as Opened['parameters'] }
}

/** One opened page, sheet or dialog. */
export class Layer<Arguments = unknown, Result = any> extends Controller implements Opened {
  private static last = 0

  /** New for each opening: the same page may be open twice. */
  readonly id = ++Layer.last
  /** Stacking order: higher layers lie over lower ones. Changes when the layer is brought to the top. */
  height = this.id
  /** The name without its query. */
  readonly path: string
  readonly arguments: Arguments
  readonly parameters: Readonly<Record<string, string>>
  private result = new OneShot<Result | undefined>()
  /** Settles once this layer has left the stack, with what it was closed with. */
  readonly closed = this.result.done
  /** Set by a page that handles "back" itself. */
  onBack: (() => void) | null = this.route.onBack ?? null
  /** Set while a panel is open inside: the phone's "back" closes that first. */
  closePanel: (() => void) | null = null
  /** Called with the new parameters when the page is opened again and comes to the top. */
  onAskedAgain: ((parameters: Opened['parameters']) => void) | null = null
  /** What somebody has begun here and not sent yet: see `noteBegun`. */
  readonly begun = new Set<ReadonlySignal<unknown>>()
  /** Asks in the page's own words whether that may be lost. */
  askToLose: (() => Promise<boolean | undefined>) | null = null
  private inside: Slot | null = null
  /** True while no other page covers it and the app is in front. Sheets and dialogs cover nothing. */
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
    route.until?.addEventListener('abort', () => this.close(), { signal: this.signal })
  }

  // Made only once the layer is on the stack: its controller may open a dialog over itself at once.
  get slot(): Slot {
    this.inside ??= this.own(new Slot<Controller, any>(this.route.load, this, this.isSeen))
    return this.inside
  }

  /** Whether closing it would lose what somebody has written or recorded, here or in what belongs to it over it. */
  get isInUse(): boolean {
    const above = stack.peek()[stack.peek().indexOf(this) + 1]
    const isAboveInUse = above !== undefined && (!isPage(above) || above.route.isForPageBelow) && above.isInUse
    return isAboveInUse || [...this.begun].some((value) => Boolean(value.peek()))
  }

  /**
   * Closes this layer, wherever it stands; once, and never the last page. A page takes along the sheets and dialogs over
   * it. What lies over a sheet or dialog stays.
   */
  close = (result?: Result): void => {
    if (this.isClosed || !mayClose(this)) return
    batch(() => {
      for (const layer of closingWith(this).toReversed()) layer.close()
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

  /** Puts `next` on the stack: on top, or in the place of `gone`. Pages among these take along what lies over them. */
  static put(next: Layer, gone: readonly Layer[], action: 'push' | 'replace') {
    const ending = stack.peek().filter((layer) => gone.some((one) => layer === one || closingWith(one).includes(layer)))
    const staying = stack.peek().filter((layer) => !ending.includes(layer))
    const above = ending[0] ? staying.filter(({ height }) => height > ending[0]!.height) : []
    if (above.length > 0) next.height = ending[0]!.height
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

  /** Brings an open page to the top, with all that lies over it. */
  static raise(page: Layer) {
    const moving = [page, ...overPage(page)]
    if (stack.peek().at(-1) === moving.at(-1)) return
    batch(() => {
      for (const layer of moving) layer.height = ++Layer.last
      stack.value = [...stack.peek().filter((layer) => !moving.includes(layer)), ...moving]
      logDebug(`🔼 页面置顶: ${page.name}`, 'route')
      notifyRouteListeners('push', page.name, page.arguments)
    })
  }
}

const stack = reactive<readonly Layer[]>([])

/** All open layers, lowest first. */
export const layers: ReadonlySignal<readonly Layer[]> = stack

export const isPage = (layer: Layer) => (layer.route.look ?? 'page') === 'page'

/** The sheets and dialogs over a page: all between it and the next page. */
function overPage(page: Layer): readonly Layer[] {
  if (!isPage(page)) return []
  const above = stack.peek().slice(stack.peek().indexOf(page) + 1)
  const next = above.findIndex(isPage)
  return next < 0 ? above : above.slice(0, next)
}

function closingWith(page: Layer): readonly Layer[] {
  const over = overPage(page)
  const staying = over.findIndex(({ route }) => route.outlivesPage)
  return staying < 0 ? over : over.slice(0, staying)
}

/**
 * Call when somebody begins to write or record something. The layer on top, where they do it, is in use as long as
 * `value` is set: code that closes many layers spares it, or asks first.
 */
export const noteBegun = (value: ReadonlySignal<unknown>) => void stack.peek().at(-1)?.begun.add(value)

/** Whether it hides what lies below. */
export const covers = (layer: Layer) => isPage(layer) && !layer.route.isAboutToGo

// With no page left the screen would be blank.
const mayClose = (layer: Layer) => !isPage(layer) || stack.peek().some((other) => other !== layer && isPage(other))

type RouteListener = (action: RouteAction, name: string, input: unknown) => void
const routeListeners = new Listeners<RouteListener>('路由监听器执行错误', 'route')

export const addRouteListener = (hear: RouteListener) => routeListeners.add(hear)

/** Calls `run` each time that a page, a sheet or a dialog opens. */
export const onLayerOpened = (run: () => void) =>
  addRouteListener((action) => {
    if (action === 'push' || action === 'replace') run()
  })

const notifyRouteListeners = (...change: Parameters<RouteListener>) => routeListeners.tell((hear) => hear(...change))
