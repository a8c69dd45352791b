import type { FieldBalloon } from './BalloonField'
import { FLOAT_EASING, flameOf } from './flame'

const isCalm = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** The animations of one balloon. Once started, the browser runs them without any script. */
export class BalloonAnimations {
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
    const { angle, floatDistance, floatMs, width, height } = this.balloon
    const direction = (angle * Math.PI) / 180
    // In parts of the balloon: to ask how large it is drawn would lay out the page anew for each.
    const [x, y] = [Math.sin(direction) / width, -Math.cos(direction) / height]
    const goal = `translate(${100 * floatDistance * x}%, ${100 * floatDistance * y}%)`
    const endless = { iterations: Number.POSITIVE_INFINITY }
    this.endless = [
      this.box.animate(
        { transform: ['none', goal] },
        { ...endless, duration: floatMs, direction: 'alternate', easing: `cubic-bezier(${FLOAT_EASING})` },
      ),
      fire.animate({ opacity: [...flameOf(angle)] }, { ...endless, duration: 2 * floatMs }),
    ]
  }

  leave() {
    const now = Number(getComputedStyle(this.box).opacity)
    this.fade([now, 0], { duration: this.balloon.leaveMs, easing: 'ease-in', fill: 'forwards' })
  }

  /** Call when the balloon is gone: endless animations would go on without it, and keep the main thread awake. */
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
