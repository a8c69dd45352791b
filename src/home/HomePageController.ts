import { Controller } from '../core/Controller'
import { trackEvent } from '../core/tracking'
import { BalloonConfigStore } from './letters/BalloonConfigStore'
import { FLIGHT_MS } from './letters/flyIn'
import { openBalloonDialog, prepareBalloonDialog } from './letters/openBalloonDialog'
import { BalloonField, type FieldBalloon } from './sky/BalloonField'
import { balloonImages } from './sky/balloonImages'

/** What a person sees first, every day. */
export class HomePageController extends Controller {
  readonly sky = this.own(new BalloonField())
  readonly config = this.own(new BalloonConfigStore())
  private shownCount = 0

  constructor() {
    super()
    this.later(0, prepareBalloonDialog)
  }

  onShown = () => {
    if (++this.shownCount > 1) void this.config.refreshBalloonConfig()
  }

  /** A balloon was tapped: from now on its letter carries it. */
  catchBalloon = ({ id, image }: FieldBalloon, box: HTMLElement) => {
    const caught = { place: box.getBoundingClientRect(), opacity: Number(getComputedStyle(box).opacity) }
    void openBalloonDialog({ config: this.config, image, caught })
    this.sky.take(id, FLIGHT_MS)
  }

  onFlyBalloonClick = () => {
    trackEvent('hot_balloon_fly_click')
    void this.config.refreshBalloonConfig()
    const image = balloonImages[Math.floor(Math.random() * balloonImages.length)]!
    return openBalloonDialog({ config: this.config, image })
  }
}
