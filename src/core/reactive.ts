import { Signal } from '@preact/signals'
import { deepEquals } from '../models/deepEquals'

export { batch, computed, effect, type ReadonlySignal, untracked, useComputed } from '@preact/signals'

/** A signal that compares by value: a profile that loads again unchanged does not draw the page again. */
export class Reactive<T> extends Signal<T> {
  private isSet = false

  override get value(): T {
    return super.value
  }

  override set value(next: T) {
    if (this.isSet && deepEquals(this.peek(), next)) return
    this.isSet = true
    super.value = next
  }
}

/** Views know a signal by its prototype's `constructor`: without this they can't draw one of a subclass as text. */
export const drawAsSignal = (subclass: { prototype: object }) =>
  Object.defineProperty(subclass.prototype, 'constructor', { value: Signal.prototype.constructor })
drawAsSignal(Reactive)

/**
 * A value that views and effects follow. An equal value is ignored, except for the first one that is set. `unwatched`
 * runs when nobody follows it any more.
 */
export const reactive = <T>(initial: T, options?: ConstructorParameters<typeof Signal<T>>[1]): Reactive<T> =>
  new Reactive(initial, options)
