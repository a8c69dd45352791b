import { Controller } from '../../core/Controller'
import { isPage, type Layer, layers } from '../../core/layers'
import { effect, reactive, untracked } from '../../core/reactive'

const MOVING_MS = 300

export interface ShownLayer {
  layer: Layer
  phase: 'entering' | 'here' | 'leaving' | 'replaced'
}

/** The stack as the eye sees it: what was closed stays until it has moved away. */
export class ShownLayers extends Controller {
  readonly all = reactive<readonly ShownLayer[]>([])

  constructor() {
    super()
    this.own(effect(() => this.follow(layers.value)))
  }

  /** Nothing of it can be seen: a page has come to rest above it. */
  isCovered(shown: ShownLayer): boolean {
    return this.all.value.some(
      (other) => other.layer.id > shown.layer.id && other.phase === 'here' && isPage(other.layer),
    )
  }

  private follow(stack: readonly Layer[]) {
    const before = untracked(() => this.all.value)
    const top = stack.at(-1)
    const known = before.map((shown): ShownLayer => {
      if (stack.includes(shown.layer) || shown.phase === 'leaving' || shown.phase === 'replaced') return shown
      this.later(MOVING_MS, () => this.remove(shown.layer))
      return { layer: shown.layer, phase: top && top.id > shown.layer.id ? 'replaced' : 'leaving' }
    })
    const arriving = stack.filter((layer) => !before.some((shown) => shown.layer === layer))
    for (const layer of arriving) this.later(MOVING_MS, () => this.settle(layer))
    this.all.value = [...known, ...arriving.map((layer): ShownLayer => ({ layer, phase: 'entering' }))].sort(
      (one, other) => one.layer.id - other.layer.id,
    )
  }

  private settle(layer: Layer) {
    this.all.value = this.all
      .peek()
      .map((shown) => (shown.layer === layer && shown.phase === 'entering' ? { layer, phase: 'here' } : shown))
  }

  private remove(layer: Layer) {
    this.all.value = this.all.peek().filter((shown) => shown.layer !== layer)
  }
}
