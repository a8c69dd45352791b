import { deepEquals } from '../models/deepEquals'
import { isPage, Layer, layers, type Route, readName } from './layers'
import { logWarning } from './log'
import { batch } from './reactive'
import { preloadScreen } from './Slot'

/** The names of all pages, declared by `app/routes.ts`. */
export interface Routes {}
type Path = keyof Routes & string
export type RouteName = Path | `${Path}?${string}`

export interface Opening {
  arguments?: unknown
  /** Become part of the name, as in a link: `/room?id=5`. */
  parameters?: Record<string, string>
  /** False opens the page even if the same one is open already. */
  preventDuplicates?: boolean
  /** Sheets over the page stay if it is in front already: a notice or a banner leads there, not a tap in the sheet. */
  keepsSheets?: boolean
}

let table: Readonly<Record<string, Route>> = {}

export function installRoutes(routes: Readonly<Record<string, Route>>) {
  table = routes
}

export const isRouteOnStack = (name: string) => layers.peek().some((layer) => layer.name === name)
export const currentRoute = () => layers.peek().at(-1)?.name ?? null

const pathOf = (name: string) => readName(name).path
const wholeName = (name: string, { parameters }: Opening) => {
  const query = String(new URLSearchParams(parameters))
  return query ? `${name}?${query}` : name
}
export const isMainRoute = (layer: Layer) => layer.path === '/main' || layer.path === '/main_no_transition'

/** Loads the code of a page that will probably be opened next. */
export async function preloadPage(name: RouteName): Promise<void> {
  const route = table[pathOf(name)]
  if (route) await preloadScreen(route.load)
}

/** Whether a page is open, with any parameters. */
export const isPageOpen = (name: string) => layers.peek().some((layer) => layer.path === pathOf(name))

export const isMainPageOpen = () => layers.peek().some(isMainRoute)

/** Whether the main page is on top: a dialog covers it as well. */
export const isMainPageVisible = () => layers.peek().slice(-1).some(isMainRoute)

/** All layers above the last one that matches; all of them when none does. */
const layersAbove = (matches: (layer: Layer) => boolean) =>
  layers.peek().slice(layers.peek().findLastIndex(matches) + 1)

/** Another web address or another list is another page, though its name is the same. */
const showsSame = (layer: Layer<any> | undefined, name: string, opening: Opening) =>
  layer?.name === name && deepEquals(layer.arguments, opening.arguments)

/**
 * Opens a page and settles with its result; undefined when it is on top already. A page that is open for the same
 * person or thing comes to the top instead, and gets the new parameters.
 */
export function navigateTo(name: RouteName, opening: Opening = {}): Promise<any> | undefined {
  const isOnTop = showsSame(layers.peek().at(-1), wholeName(name, opening), opening) && !table[pathOf(name)]?.shownId
  if (isOnTop && opening.preventDuplicates !== false) return undefined
  return open(name, opening, 'push', [])
}

/** Opens a page in place of the one on top, or of `gone`. */
export function replaceWith(
  name: RouteName,
  opening: Opening = {},
  gone: Layer<any> | undefined = layers.peek().at(-1),
): Promise<any> | undefined {
  if (showsSame(gone, name, opening)) return undefined
  return open(name, opening, 'replace', gone ? [gone] : [])
}

/** Opens a page and closes all others. */
export const clearStackTo = (name: RouteName, opening: Opening = {}): Promise<any> | undefined =>
  open(name, opening, 'push', layers.peek())

/** Opens a page behind the one in front, which will close soon. Settles once there is something to see on it. */
export async function openBehind(front: Layer<any>, name: RouteName) {
  batch(() => {
    open(name, {}, 'push', [])
    Layer.raise(front)
  })
  await layers.peek().at(-2)?.slot.settled
}

/** Opens a page directly over the main page, and closes all others above it. */
export const openOverMain = (name: RouteName, opening: Opening = {}): Promise<any> | undefined =>
  open(name, opening, 'push', layersAbove(isMainRoute))

/** Opens a page, or the one that its guard names, and closes `gone`. */
function open(name: string, opening: Opening, action: 'push' | 'replace', gone: readonly Layer[]) {
  const instead = table[pathOf(name)]?.guard?.()
  if (instead && instead === currentRoute() && gone.length === 0) return undefined
  const asked = wholeName(name, opening)
  const route = table[pathOf(instead ?? name)]
  if (!route) {
    logWarning(`页面不存在: ${instead ?? name}`, 'route')
    return undefined
  }
  const older = instead ? undefined : findOpen(asked, opening, gone)
  if (older) {
    for (const layer of gone) layer.close()
    // Whoever taps a face in a sheet over that person's page wants to see the page.
    if (older === frontPage() && !opening.keepsSheets) uncoverPage()
    Layer.raise(older)
    older.onAskedAgain?.(readName(asked).parameters)
    return older.closed
  }
  const layer = instead ? new Layer(instead, undefined, route) : new Layer(asked, opening.arguments, route)
  Layer.put(layer, gone, action)
  return layer.closed
}

/** The open page that shows the same as `name`, unless it is among `gone`. */
function findOpen(name: string, { arguments: input, preventDuplicates }: Opening, gone: readonly Layer[]) {
  const { path, parameters } = readName(name)
  const shownId = table[path]?.shownId
  if (!shownId || preventDuplicates === false) return undefined
  const id = shownId({ arguments: input, parameters })
  return layers.peek().findLast((layer) => layer.path === path && !gone.includes(layer) && shownId(layer) === id)
}

/** Opens a layer that is not in the route table: a sheet or dialog of a feature. */
export function openLayer<Result>(name: string, input: unknown, route: Route): Promise<Result | undefined> {
  if (route.until?.aborted) return Promise.resolve(undefined)
  const layer = new Layer<unknown, Result>(name, input, route)
  Layer.put(layer, [], 'push')
  return layer.closed
}

/** Closes all above the named page, or above the main page when the named one is not open, except what is in use. */
export function backToRoute(name: string) {
  closeUnused(layersAbove((layer) => layer.path === pathOf(name) || isMainRoute(layer)))
}

export const backToMain = () => backToRoute('/main')

export const frontPage = () => layers.peek().findLast(isPage)

/** Closes the sheets and dialogs over the page in front, except those in use. */
export function uncoverPage() {
  closeUnused(layersAbove(isPage))
}

/** Closes the named page and all above it, except what is in use. Nothing happens when it is not open. */
export function closeRoute(name: string) {
  const page = layersAbove(isMainRoute).findLast((layer) => layer.path === pathOf(name))
  if (page) closeWithAllAbove(page)
}

/** Closes this page and all above it, or as far as `next`, except what is in use. */
export function closeWithAllAbove(page: Layer<any>, next?: Layer<any>) {
  const above = layersAbove((layer) => layer === page).filter(isPage)
  closeUnused(next ? above.filter(({ height }) => height < next.height) : above)
  page.close()
}

/** What lies over a page in use stays with it. */
function closeUnused(closing: readonly Layer[]) {
  const pageOf = (layer: Layer) => layers.peek().findLast((page) => isPage(page) && page.height <= layer.height)
  for (const layer of closing.toReversed()) if (!pageOf(layer)?.isInUse) layer.close()
}

/** The phone's "back": closes an open panel first, then the page. False when only the last page is left. */
export function goBack(result?: unknown): boolean {
  const closePanel = layers.peek().at(-1)?.closePanel
  if (!closePanel) return leaveTop(result)
  closePanel()
  return true
}

/** The arrow at the top of a page: runs the page's `onBack`, or closes it. False when it is the last page. */
export function leaveTop(result?: unknown): boolean {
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
