import type { FieldBalloon } from './BalloonField'
import { DRIFT, flameOf } from './flame'

const isCalm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** How the browser moves one balloon. All of it is told once, and costs no script from then on. */
export class Drift {
  private endless: readonly Animation[] = []
  private fading: Animation | null = null

  constructor(
    private box: HTMLElement,
    private balloon: FieldBalloon,
  ) {
    const coming = this.fade([0, balloon.opacity], { duration: balloon.appearMs, easing: 'ease-out' })
    coming.onfinish = () => coming.cancel()
    const fire = box.querySelector<HTMLElement>('.balloon-fire')!
    if (isCalm()) fire.style.opacity = '0'
    else this.float(fire)
  }

  private float(fire: HTMLElement) {
    const { angle, floatDistance, floatMs, width } = this.balloon
    const way = floatDistance * (this.box.offsetWidth / width)
    const direction = (angle * Math.PI) / 180
    const goal = `translate(${Math.sin(direction) * way}px, ${-Math.cos(direction) * way}px)`
    const endless = { iterations: Number.POSITIVE_INFINITY }
    this.endless = [
      this.box.animate(
        { transform: ['none', goal] },
        { ...endless, duration: floatMs, direction: 'alternate', easing: `cubic-bezier(${DRIFT})` },
      ),
      fire.animate({ opacity: [...flameOf(angle)] }, { ...endless, duration: 2 * floatMs }),
    ]
  }

  leave() {
    const now = Number(getComputedStyle(this.box).opacity)
    this.fade([now, 0], { duration: this.balloon.leaveMs, easing: 'ease-in', fill: 'forwards' })
  }

  /** What is endless would go on without its balloon, and keep the main thread awake for nothing. */
  end() {
    for (const animation of this.endless) animation.cancel()
    this.fading?.cancel()
  }

  /** One at a time, and none that has ended: beside another the browser leaves a fading to the main thread. */
  private fade(opacity: number[], timing: KeyframeAnimationOptions): Animation {
    this.fading?.cancel()
    this.fading = this.box.animate({ opacity }, timing)
    return this.fading
  }
}
