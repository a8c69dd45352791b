import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { OneShot } from '../../core/OneShot'
import { reactive } from '../../core/reactive'
import { isFlagOn } from '../../core/remoteFlags'
import { find, findOrNull, type Services } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { BalloonConfigStore } from '../letters/BalloonConfigStore'
import { isVoiceAssessed } from '../letters/voiceAssessment'

const MOST_SEND_HINTS = 3
export const isFirstLaunchToday = () => LocalStore.get('app_today_launch_times') === 1

/** The hints of the home tab, shown one at a time, after the dialogs that greet people at a start. */
export class BalloonGuides extends Controller {
  /** That balloons can be caught, where to write one, or where one's voice is tested. */
  readonly hint = reactive<'catch' | 'send' | 'voiceTest' | null>(null)
  /** A short letter is questioned only once, as long as the page lives. */
  isShortLetterQuestioned = false
  /** Completes when the first hint was followed, or another tab was opened. */
  private readonly firstHintEnded = new OneShot()

  constructor(
    private config: BalloonConfigStore,
    private launchDialogs: Pick<Services['LaunchDialogQueue'], 'add'> | null = findOrNull('LaunchDialogQueue'),
  ) {
    super()
    trackEvent('ev_home_page')
    if (LocalStore.get('shown_balloon_guide')) this.checkBalloonGuides({ isStart: true })
    else this.launchDialogs?.add('balloon_guide', this.startFirstBalloonGuide)
  }

  private startFirstBalloonGuide = () => {
    LocalStore.put('shown_balloon_guide', true)
    this.hint.value = 'catch'
    return this.firstHintEnded.done
  }

  /** Shows the hint that is due, in its turn. `isReturn`: the person has come back to the tab for the first time. */
  checkBalloonGuides = ({ isStart = false, isReturn = false } = {}) =>
    this.launchDialogs?.add('balloon_guide', async () => {
      await this.config.loaded
      if (this.isClosed || this.hint.peek()) return
      if (this.isSendHintDue(isStart, isReturn)) this.hint.value = 'send'
      else if (isFlagOn('show_sound_balloon') && !LocalStore.get('has_clicked_voice_test_guide'))
        await this.hintVoiceTest()
    })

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
    if (this.hint.peek() !== 'catch') return
    this.hint.value = null
    this.checkBalloonGuides({ isStart: true })
    this.firstHintEnded.complete()
  }

  /** Call when another tab opens: the first hint must not hold back the dialogs that wait for its end. */
  leave = () => this.firstHintEnded.complete()

  /** Call when the button that the hint points at was tapped: the next hint may come. */
  endHint = (hint: 'send' | 'voiceTest') => {
    if (this.hint.peek() === hint) this.hint.value = null
    this.checkBalloonGuides()
  }
}
