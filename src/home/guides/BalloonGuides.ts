import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { reactive } from '../../core/reactive'
import { isFlagOn } from '../../core/remoteFlags'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { BalloonConfigStore } from '../letters/BalloonConfigStore'
import { isVoiceAssessed } from '../letters/voiceAssessment'

const MOST_SEND_HINTS = 3
export const isFirstLaunchToday = () => LocalStore.get('app_today_launch_times') === 1

/** Shows people the way through the sky, one hint at a time. */
export class BalloonGuides extends Controller {
  /** That balloons can be caught, where to write one, or where one's voice is tested. */
  readonly hint = reactive<'catch' | 'send' | 'voiceTest' | null>(null)
  /** A short letter is questioned once, as long as the page lives. */
  isShortLetterQuestioned = false

  constructor(private config: BalloonConfigStore) {
    super()
    // Once the page is there: what is seen for the first time explains itself.
    this.later(0, this.startFirstBalloonGuide)
  }

  private startFirstBalloonGuide = async () => {
    trackEvent('ev_home_page')
    if (!LocalStore.get('shown_balloon_guide')) {
      LocalStore.put('shown_balloon_guide', true)
      this.hint.value = 'catch'
    } else {
      await this.config.loaded
      this.checkBalloonGuides({ isStart: true })
    }
  }

  /** Says which hint is due. `isReturn`: the person has come back to the tab for the first time. */
  checkBalloonGuides = ({ isStart = false, isReturn = false } = {}) => {
    if (this.isClosed || this.hint.peek()) return
    if (this.isSendHintDue(isStart, isReturn)) this.hint.value = 'send'
    else if (isFlagOn('show_sound_balloon') && !LocalStore.get('has_clicked_voice_test_guide'))
      void this.hintVoiceTest()
  }

  /** Whether the voice was tested is known once the login has settled. */
  private async hintVoiceTest() {
    await find('UserStore').session?.postLogin.done
    if (!this.isClosed && !this.hint.peek() && !isVoiceAssessed()) this.hint.value = 'voiceTest'
  }

  private isSendHintDue(isStart: boolean, isReturn: boolean): boolean {
    const isFreeToday = isStart && !this.config.balloonConfig.peek()?.diamondSpent && isFirstLaunchToday()
    if (!isFreeToday && (!isReturn || LocalStore.get('did_send_balloon'))) return false
    const times = LocalStore.get('balloon_send_guide_shown_times') ?? 0
    if (times >= MOST_SEND_HINTS) return false
    LocalStore.put('balloon_send_guide_shown_times', times + 1)
    return true
  }

  /** A tap anywhere ends the first hint; the next one may come. */
  endFirstBalloonGuide = () => {
    this.hint.value = null
    this.checkBalloonGuides({ isStart: true })
  }

  /** What it points at was tapped: the next one may come. */
  endHint = (hint: 'send' | 'voiceTest') => {
    if (this.hint.peek() === hint) this.hint.value = null
    this.checkBalloonGuides()
  }
}
