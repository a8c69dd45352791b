import { Controller } from '../../core/Controller'
import { covers, type Layer, layers } from '../../core/layers'
import { effect, reactive, untracked } from '../../core/reactive'

const MOVING_MS = 300

export interface ShownLayer {
  layer: Layer
  /** `layer.height` as it is drawn. */
  height: number
  phase: 'entering' | 'here' | 'leaving' | 'replaced'
}

/** The stack of layers as it is drawn: a closed layer stays until it has moved off the screen. */
export class ShownLayers extends Controller {
  readonly all = reactive<readonly ShownLayer[]>([])

  constructor() {
    super()
    this.own(effect(() => this.follow(layers.value)))
  }

  /** True once a page that hides all of it has arrived above it. */
  isCovered(shown: ShownLayer): boolean {
    return this.all.value.some((other) => other.height > shown.height && other.phase === 'here' && covers(other.layer))
  }

  private follow(stack: readonly Layer[]) {
    const before = untracked(() => this.all.value)
    const top = stack.at(-1)
    const known = before.map((shown): ShownLayer => {
      const { layer, phase, height } = shown
      if (stack.includes(layer)) return layer.height === height ? shown : this.enter(layer)
      if (phase === 'leaving' || phase === 'replaced') return shown
      this.later(MOVING_MS, () => this.remove(layer))
      return { layer, height, phase: top && top.height > height ? 'replaced' : 'leaving' }
    })
    const arriving = stack.filter((layer) => !before.some((shown) => shown.layer === layer))
    // In the order of opening, whatever lies on top: an iframe that is moved in the document loads again.
    this.all.value = [...known, ...arriving.map((layer) => this.enter(layer))].sort(
      (one, other) => one.layer.id - other.layer.id,
    )
  }

  private enter(layer: Layer): ShownLayer {
    const { height } = layer
    this.later(MOVING_MS, () => this.settle(layer))
    return { layer, height, phase: 'entering' }
  }

  private settle(layer: Layer) {
    this.all.value = this.all
      .peek()
      .map((shown) => (shown.layer === layer && shown.phase === 'entering' ? { ...shown, phase: 'here' } : shown))
  }

  private remove(layer: Layer) {
    this.all.value = this.all.peek().filter((shown) => shown.layer !== layer)
  }
}
