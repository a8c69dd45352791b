import type { VNode } from 'preact'
import type { Layer, Route } from '../../core/layers'
import { openLayer } from '../../core/navigation'
import { atHand, type Load, plainScreen } from '../../core/Slot'

/** How it behaves: whether a tap outside closes it, say. */
type Look = Omit<Route, 'load' | 'look' | 'guard'>
type Draw<R> = (layer: Layer<undefined, R>) => VNode

/** Opens a sheet and settles with what it was closed with. */
export const openSheet = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, look: Look = {}) =>
  openLayer<R>(name, input, { ...look, load, look: 'sheet' })

export const openDialog = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, look: Look = {}) =>
  openLayer<R>(name, input, { ...look, load, look: 'dialog' })

/** A small sheet that stands where it is asked for. */
export const showSheet = <R,>(name: string, draw: Draw<R>, look: Look = {}) =>
  openSheet(name, atHand(plainScreen(draw)), undefined, look)

export const showDialog = <R,>(name: string, draw: Draw<R>, look: Look = {}) =>
  openDialog(name, atHand(plainScreen(draw)), undefined, look)

/** A layer that comes in from the right edge. */
export const openDrawer = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, look: Look = {}) =>
  openLayer<R>(name, input, { ...look, load, look: 'drawer' })

export const showDrawer = <R,>(name: string, draw: Draw<R>, look: Look = {}) =>
  openDrawer(name, atHand(plainScreen(draw)), undefined, look)

/** A page without a name in the route table: nobody else opens it. */
export const openPage = <A, R>(name: string, load: Load<Layer<A, R>>, input: A, look: Look = {}) =>
  openLayer<R>(name, input, { ...look, load })

export const showPage = <R,>(name: string, draw: Draw<R>, look: Look = {}) =>
  openPage(name, atHand(plainScreen(draw)), undefined, look)
