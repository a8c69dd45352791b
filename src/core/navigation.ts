import { isPage, Layer, layers, type Route } from './layers'
import { logWarning } from './log'
import { fetchAhead } from './Slot'

/** Every page's name; the route table on the roof fills it. */
export interface Routes {}
type Path = keyof Routes & string
export type RouteName = Path | `${Path}?${string}`

export interface Opening {
  arguments?: unknown
  /** Travel in the name, as in a link: `/room?id=5`. */
  parameters?: Record<string, string>
  /** A page that is already on top is not opened again, unless this is false. */
  preventDuplicates?: boolean
}

let table: Readonly<Record<string, Route>> = {}

export function installRoutes(routes: Readonly<Record<string, Route>>) {
  table = routes
}

export const routeHistory = () => layers.peek().map((layer) => layer.name)
export const isRouteOnStack = (name: string) => layers.peek().some((layer) => layer.name === name)
export const currentRoute = () => layers.peek().at(-1)?.name ?? null

const pathOf = (name: string) => name.split('?')[0]!
const isMainRoute = (layer: Layer) => layer.path === '/main' || layer.path === '/main_no_transition'

/** Fetches the code of a page that will be opened next. */
export function preparePage(name: RouteName) {
  const route = table[pathOf(name)]
  if (route) fetchAhead(route.load)
}

/** Whether a page stands open, whatever its parameters. */
export const isPageOpen = (name: string) => layers.peek().some((layer) => layer.path === pathOf(name))

export const isMainPageOpen = () => layers.peek().some(isMainRoute)

/** Whether the main page is on top: a dialog covers it as well. */
export const isMainPageVisible = () => layers.peek().slice(-1).some(isMainRoute)

/** What stands above the last layer that `isBelow` knows; everything when it knows none. */
const above = (isBelow: (layer: Layer) => boolean) => layers.peek().slice(layers.peek().findLastIndex(isBelow) + 1)

/** Opens a page and settles with its result; nothing when it was open already. */
export function navigateTo(name: RouteName, opening: Opening = {}): Promise<any> | undefined {
  if ((opening.preventDuplicates ?? true) && currentRoute() === name) return undefined
  const isOverOlder = table[pathOf(name)]?.opensOverOlder && isPageOpen(name)
  return open(name, opening, 'push', isOverOlder ? above((layer) => layer.path === pathOf(name)) : [])
}

/** Opens a page in place of the one on top. */
export function replaceWith(name: RouteName, opening: Opening = {}): Promise<any> | undefined {
  if (currentRoute() === name) return undefined
  return open(name, opening, 'replace', layers.peek().slice(-1))
}

/** Opens a page and closes all others. */
export const clearStackTo = (name: RouteName, opening: Opening = {}): Promise<any> | undefined =>
  open(name, opening, 'push', layers.peek())

/** Opens a page directly over the main page, and closes what stood there. */
export const openOverMain = (name: RouteName, opening: Opening = {}): Promise<any> | undefined =>
  open(name, opening, 'push', above(isMainRoute))

/** Opens a page, or the one that its guard names, and closes `gone`. */
function open(name: string, opening: Opening, action: 'push' | 'replace', gone: readonly Layer[]) {
  const instead = table[pathOf(name)]?.guard?.()
  if (instead && instead === currentRoute() && gone.length === 0) return undefined
  const query = String(new URLSearchParams(opening.parameters))
  const asked = query ? `${name}?${query}` : name
  const route = table[pathOf(instead ?? name)]
  if (!route) {
    logWarning(`页面不存在: ${instead ?? name}`, 'route')
    return undefined
  }
  const layer = instead ? new Layer(instead, undefined, route) : new Layer(asked, opening.arguments, route)
  Layer.put(layer, gone, action)
  return layer.closed
}

/** Opens what is not in the table: a sheet or a dialog of a feature. */
export function openLayer<Result>(name: string, input: unknown, route: Route): Promise<Result | undefined> {
  const layer = new Layer<unknown, Result>(name, input, route)
  Layer.put(layer, [], 'push')
  return layer.closed
}

/** Closes what stands above the named page; without it, above the main page; and never the last page. */
export function backToRoute(name: string) {
  closeFrom(layers.peek().findLastIndex((layer) => layer.path === pathOf(name) || isMainRoute(layer)) + 1)
}

export const backToMain = () => backToRoute('/main')

/** Closes the named page and what stands above it. Nothing happens when it is not open. */
export function closeRoute(name: string) {
  const at = layers.peek().findLastIndex((layer) => layer.path === pathOf(name))
  const isUnderMain = layers.peek().findLastIndex(isMainRoute) > at
  if (at >= 0 && !isUnderMain) closeFrom(at)
}

function closeFrom(at: number) {
  for (const layer of layers.peek().slice(at).toReversed()) layer.close()
}

/** What "back" does: the layer on top answers itself or closes. False: there is nothing to go back to. */
export function goBack(result?: unknown): boolean {
  const top = layers.peek().at(-1)
  if (!top) return false
  if (top.onBack) {
    top.onBack()
    return true
  }
  if (isPage(top) && layers.peek().filter(isPage).length === 1) return false
  top.close(result)
  return true
}
