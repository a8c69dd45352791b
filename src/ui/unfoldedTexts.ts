import { isPage, type Layer, layers } from '../core/layers'
import { type Reactive, reactive } from '../core/reactive'

const known = new WeakMap<Layer, Reactive<ReadonlySet<string>>>()

/** The long texts that were unfolded on the page in front. They stay so until it closes or is pulled down to refresh. */
export function unfoldedTexts(): Reactive<ReadonlySet<string>> {
  const page = layers.peek().findLast(isPage)!
  const texts = known.get(page) ?? reactive<ReadonlySet<string>>(new Set())
  known.set(page, texts)
  return texts
}
