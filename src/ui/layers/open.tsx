import type { VNode } from 'preact'
import type { Layer, Route } from '../../core/layers'
import { openLayer } from '../../core/navigation'
import { atHand, type Load, plainScreen } from '../../core/Slot'

/** How a layer behaves: whether a tap outside closes it, for example. */
type Options = Omit<Route, 'load' | 'look' | 'guard'>
type Draw<R> = (layer: Layer<undefined, R>) => VNode

// `open…` loads the code of a layer when it is first needed, `show…` draws what is at hand. Each settles with what
// the layer was closed with.
export const openSheet = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, options: Options = {}) =>
  openLayer<R>(name, input, { ...options, load, look: 'sheet' })

export const openDialog = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, options: Options = {}) =>
  openLayer<R>(name, input, { ...options, load, look: 'dialog' })

export const showSheet = <R,>(name: string, draw: Draw<R>, options: Options = {}) =>
  openSheet(name, atHand(plainScreen(draw)), undefined, options)

export const showDialog = <R,>(name: string, draw: Draw<R>, options: Options = {}) =>
  openDialog(name, atHand(plainScreen(draw)), undefined, options)

/** A layer that comes in from the right edge. */
export const openDrawer = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, options: Options = {}) =>
  openLayer<R>(name, input, { ...options, load, look: 'drawer' })

export const showDrawer = <R,>(name: string, draw: Draw<R>, options: Options = {}) =>
  openDrawer(name, atHand(plainScreen(draw)), undefined, options)

/** A page without a name in the route table: nobody else opens it. */
export const openPage = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, options: Options = {}) =>
  openLayer<R>(name, input, { ...options, load })

export const showPage = <R,>(name: string, draw: Draw<R>, options: Options = {}) =>
  openPage(name, atHand(plainScreen(draw)), undefined, options)
