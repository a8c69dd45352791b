import { refreshMyConfig } from '../account/ownUser'
import { Controller } from '../core/Controller'
import { LocalStore } from '../core/LocalStore'
import { isPage, layers } from '../core/layers'
import { computed } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { trackEvent } from '../core/tracking'
import { BalloonGuides } from './guides/BalloonGuides'
import { showBalloonSendPreTips } from './guides/balloonSendTips'
import { BalloonConfigStore } from './letters/BalloonConfigStore'
import { type CaughtBalloon, FLIGHT_MS, measureCaughtBalloon } from './letters/flyIn'
import { openBalloonDialog } from './letters/openBalloonDialog'
import { isVoiceAssessed, openVoiceAssessment } from './letters/voiceAssessment'
import { BalloonField, type FieldBalloon } from './sky/BalloonField'
import { balloonImages } from './sky/balloonImages'

/** The home tab: a sky of balloons that carry letters from strangers, and a button to send up one's own. */
export class HomePageController extends Controller {
  readonly sky = this.own(
    new BalloonField(Math.random, () => this.isInView && layers.peek().filter(isPage).length === 1),
  )
  readonly config = this.own(new BalloonConfigStore())
  readonly guides = this.own(new BalloonGuides(this.config))
  private homeShowCount = 0
  private isInView = false

  onShown = () => {
    if (this.isInView) return // its tab was tapped again
    this.isInView = true
    if (++this.homeShowCount === 1) return
    this.guides.checkBalloonGuides({ isReturn: this.homeShowCount === 2 })
  }
  onHidden = () => {
    this.isInView = false
    this.guides.leave()
  }

  /** Opens the letter of a tapped balloon, which flies there from its place in the sky. */
  catchBalloon = ({ id, image }: FieldBalloon, box: HTMLElement) => {
    this.guides.endFirstBalloonGuide()
    this.open(image, measureCaughtBalloon(box))
    // Taken down only after the first frame of the flight: it has the whole page measured again.
    box.style.visibility = 'hidden'
    this.later(0, () => this.sky.remove(id, FLIGHT_MS))
  }

  /** Null: the voice has been tested, or the test is switched off. */
  readonly testVoice = computed(() =>
    isFlagOn('show_sound_balloon') && !isVoiceAssessed() ? this.openVoiceTest : null,
  )

  private openVoiceTest = async () => {
    trackEvent('voice_identification_click')
    LocalStore.put('has_clicked_voice_test_guide', true)
    this.guides.endHint('voiceTest')
    await openVoiceAssessment()
    void refreshMyConfig()
  }

  onFlyBalloonClick = () => {
    trackEvent('hot_balloon_fly_click')
    void this.writeLetter()
  }
  onOperation = (operation: string) => {
    if (operation === 'send_balloon') void this.writeLetter()
  }

  private async writeLetter() {
    this.guides.endHint('send')
    const isAdvised = LocalStore.get('has_shown_balloon_strong_guide') || (await showBalloonSendPreTips())
    if (!isAdvised || this.isClosed) return
    this.open(balloonImages[Math.floor(Math.random() * balloonImages.length)]!)
  }

  private open = (image: string, caught?: CaughtBalloon) =>
    void openBalloonDialog({ config: this.config, guides: this.guides, image, caught })
}
