import { fetchOtherText } from '../../account/accountApi'
import { refreshMyConfig } from '../../account/ownUser'
import { maybeShowRatingPrompt } from '../../account/rating/ratingPrompts'
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { isFlagOn } from '../../core/remoteFlags'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import { BalloonRefusal, type HomeBalloonModel } from '../../models/balloon'
import { RandomTextScene } from '../../models/randomText'
import { textDisplayLength } from '../../models/textDisplayLength'
import type { ApiResponse } from '../../net/ApiResponse'
import { closeWhenDone } from '../../net/closeWhenDone'
import { showLoading } from '../../ui/loading'
import { runPaidAction, successOrToast } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { isPriceSeen } from '../../wallet/isPriceSeen'
import { hasMembership, orOfferTopup, orOfferVip } from '../../wallet/orOffer'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import { type BalloonGuides, isFirstLaunchToday } from '../guides/BalloonGuides'
import type { BalloonConfigStore } from './BalloonConfigStore'
import { fetchOfficialBalloon, fetchRecommendBalloon, postBalloonCreate, postBalloonReply } from './balloonApi'
import { confirmShortLetter } from './confirmShortLetter'
import { type CaughtBalloon, FLIGHT_MS } from './flyIn'
import { showBalloonNewUserAlert } from './showBalloonNewUserAlert'
import { showBalloonReportSheet } from './showBalloonReportSheet'
import { isVoiceAssessed } from './voiceAssessment'

/** The dialog of one balloon, with a letter to read and to reply to, or to write. */
export class BalloonLetterController extends Controller {
  readonly image = this.dialog.arguments.image
  readonly caught = this.dialog.arguments.caught
  readonly mode = reactive<'read' | 'reply' | 'write'>(this.caught ? 'read' : 'write')
  /** The letter that hangs from the caught balloon. Null while it loads. */
  readonly loaded = reactive<ApiResponse<HomeBalloonModel | null> | null>(null)
  /** The paper is drawn from `near` on, but is not seen until the balloon has landed. */
  readonly flight = reactive<'far' | 'near' | 'landed'>('far')
  /** How the dialog ends: the letter goes back into the sky, is sent, or is given up. */
  readonly exit = reactive<'sky' | 'sent' | 'aside' | null>(null)
  readonly text = reactive('')
  readonly config = this.dialog.arguments.config

  /** Null: there is no letter to reply to. */
  readonly startReply = computed(() => (this.loaded.value?.data ? this.openReply : null))
  /** Null: nothing is written yet. */
  readonly reply = computed(() => (this.text.value.trim() ? this.sendReply : null))
  readonly isLongEnough = computed(() => textDisplayLength(this.text.value.trim()) >= SHORTEST)

  constructor(private dialog: Layer<BalloonOpening>) {
    super()
    if (!this.caught) return
    // The first frame of the flight goes before the work of asking.
    this.later(ASK_AFTER_MS, this.load)
    this.later(FLIGHT_MS / 2, () => void (this.flight.value = 'near'))
    this.later(FLIGHT_MS, () => void (this.flight.value = 'landed'))
    const isLost = computed(() => this.flight.value === 'landed' && isRefused(this.loaded.value))
    this.own(whenTrue(isLost, () => this.leave('sky')))
  }

  load = async () => {
    trackEvent('hot_balloon_click')
    const fresh = this.latest('load')
    this.loaded.value = null
    const hasVoices = isFlagOn('show_sound_balloon')
    if (hasVoices && !isVoiceAssessed()) void refreshMyConfig()
    const isFirstVoice = hasVoices && !LocalStore.get('has_show_audio_balloon_play_guide')
    const ask = isFirstVoice ? fetchOfficialBalloon : fetchRecommendBalloon
    const answer = await orOfferVip(ask(), BalloonRefusal.noPicksLeft, '获取热气球次数不够')
    if (!fresh()) return
    this.loaded.value = answer
    if (answer.isSuccess) {
      trackEvent('hot_balloon_receive_success', { balloon_type: balloonType(answer.data) })
      void this.config.refreshBalloonConfig()
      const isNewcomer = answer.data?.isNewUser && !LocalStore.get('shown_balloon_new_user_alert')
      if (isNewcomer) this.later(NEW_USER_ALERT_MS, showBalloonNewUserAlert)
    } else if (isRefused(answer) && !isOffered(answer)) showToast(answer.errorMessage)
  }

  /** The letter goes on to somebody else. */
  pushBack = () => {
    trackEvent('hot_balloon_sky_click')
    this.leave('sky')
  }

  private openReply = () => {
    trackEvent('hot_balloon_reply_click')
    this.mode.value = 'reply'
  }

  /** The first tap beside the paper closes the keyboard, the second the dialog. */
  tapOutside = () => {
    const writing = document.activeElement
    const isWriting = writing instanceof HTMLTextAreaElement && this.text.peek() !== ''
    if (writing instanceof HTMLElement) writing.blur()
    if (!isWriting && this.mode.peek() !== 'read') this.leave('aside')
  }

  fillRandomText = async () => {
    trackEvent('hot_balloon_random_content_click', { click_content: this.text.peek() || null })
    const fresh = this.latest('fillRandomText')
    const answer = await fetchOtherText(this.text.peek(), RandomTextScene.balloon)
    if (!fresh()) return
    if (answer.data) this.text.value = answer.data
    else showToast(answer.message || tr('请求失败'))
  }

  send = async () => {
    if (!this.isLongEnough.peek()) return showToast(tr('再写一点吧，让热气球载满你的心意～'))
    if (!(await this.confirmIfShort()) || this.isClosed) return
    trackEvent('hot_balloon_fly_button_click')
    const seen = this.config.balloonConfig.peek()?.diamondSpent ?? 0
    if (!(await showLoading(() => isPriceSeen(seen, this.askPrice), this))) return
    const fly = () =>
      orOfferVip(postBalloonCreate(this.text.peek().trim()), BalloonRefusal.tooManyBalloons, '升热气球次数不够')
    if (!(await runPaidAction(this, () => closeWhenDone(this.dialog, orOfferTopup(fly()))))) return
    const count = (LocalStore.get('hot_balloon_count') ?? 0) + 1
    LocalStore.put('hot_balloon_count', count)
    LocalStore.put('did_send_balloon', true)
    showToast(tr('热气球已升空～'))
    updateDiamondBalance() // the first ones of a day are free
    void this.config.refreshBalloonConfig()
    await this.leave('sent')
    if (count === 3) void maybeShowRatingPrompt('放飞3个热气球')
  }

  private askPrice = async () => {
    const answer = await this.config.refreshBalloonConfig()
    const isKnown = answer === null || successOrToast(null, answer) !== null
    return isKnown ? (this.config.balloonConfig.peek()?.diamondSpent ?? null) : null
  }

  /** Questions a short letter, once, and only on the first start of a day. False: it is not to be sent. */
  private confirmIfShort() {
    const { guides } = this.dialog.arguments
    const isShort = textDisplayLength(this.text.peek().trim()) < QUESTIONED_BELOW
    if (!isShort || guides.isShortLetterQuestioned || !isFirstLaunchToday()) return true
    guides.isShortLetterQuestioned = true
    return confirmShortLetter()
  }

  /** To report the letter, or to block its writer. */
  showOptions = () => showBalloonReportSheet(this.loaded.peek()!.data!, this.dialog)

  private sendReply = async () => {
    const { data: letter } = this.loaded.peek()!
    trackEvent('hot_balloon_reply_yes_click', { balloon_type: balloonType(letter) })
    const reply = () => postBalloonReply(letter!.balloonId, this.text.peek().trim())
    const send = () => orOfferVip(reply(), BalloonRefusal.tooManyAnswers, '回复热气球次数不够')
    if (!(await runPaidAction(this, () => closeWhenDone(this.dialog, send())))) return
    showToast(tr('回复成功～'))
    this.leave('sent')
  }

  private leave(how: 'sky' | 'sent' | 'aside') {
    if (this.exit.peek()) return
    this.exit.value = how
    this.later(EXIT_MS, () => this.dialog.close())
    return this.dialog.closed
  }
}

export interface BalloonOpening {
  config: BalloonConfigStore
  guides: BalloonGuides
  image: string
  /** Without one, a new letter is written. */
  caught?: CaughtBalloon
}

const ASK_AFTER_MS = 100
const EXIT_MS = 400
const NEW_USER_ALERT_MS = 800
/** In display units: three Chinese characters. */
const SHORTEST = 6
/** In display units. Shorter ones can be sent, but are questioned first. */
const QUESTIONED_BELOW = 12
const NO_LETTER: readonly (number | null)[] = [
  BalloonRefusal.noPicksLeft,
  BalloonRefusal.nothingInTheSky,
  BalloonRefusal.notNow,
]

const balloonType = (letter: HomeBalloonModel | null) => (letter?.audio ? '声音' : '普通')
/** The offer of a membership says why there is no letter. */
const isOffered = ({ code }: ApiResponse<unknown>) => code === BalloonRefusal.noPicksLeft && !hasMembership()
const isRefused = (answer: ApiResponse<unknown> | null) => !!answer && NO_LETTER.includes(answer.code)
