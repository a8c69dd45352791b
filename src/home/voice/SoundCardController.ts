/*
 * Runs the page on which the voice card is recorded. The address of a loaded card goes into
 * `stored`, which the draft shares, and `submit` turns into `handIn` once the card is known and a
 * recording exists. Handing in closes the page, while deleting stays on it and loads the card
 * again. There are two ways out: the phone's "back" always asks, `leave` only when there is
 * something to lose.
 */
import { fetchSoundCardInfo } from '../../account/profile/profileApi'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { ReviewState, type SoundCardModel } from '../../models/user'
import { closeWhenDone } from '../../net/closeWhenDone'
import { loadable } from '../../net/loadable'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { showSoundCardOptions } from './showSoundCardOptions'
import { type StoredVoice, VoiceDraft } from './VoiceDraft'
import { deleteSoundCard, submitSoundCard } from './voiceApi'

interface Opening {
  soundCard?: SoundCardModel | null
}

/** Records, hands in and deletes the voice card that others hear on one's page. */
export class SoundCardController extends Controller {
  readonly me = find('UserStore').mineInfo
  /**
   * Both review flags below need it: when it becomes null they turn false, whatever state `card`
   * still holds.
   */
  private readonly stored = reactive<StoredVoice | null>(null)
  /** The card that others hear. The page before may know it already. Nothing replaces it before it is known. */
  readonly card = this.own(
    loadable(() => fetchSoundCardInfo(find('UserStore').userId), {
      known: this.page.arguments?.soundCard,
      onFirst: (card) => this.showStored(card),
    }),
  )
  readonly draft = this.own(
    new VoiceDraft(this.stored, { leastSeconds: 10, tooShort: tr('声音名片至少要录制10秒哦~') }),
  )
  readonly isApproved = computed(
    () => this.stored.value !== null && this.card.value?.reviewState === ReviewState.approved,
  )
  readonly isInReview = computed(
    () => this.stored.value !== null && this.card.value?.reviewState === ReviewState.waiting,
  )
  /** Null: there is nothing new to hand in. */
  readonly submit = computed(() => (this.card.value && this.draft.recording.value ? this.handIn : null))

  constructor(private page: Layer<Opening | undefined>) {
    super()
    // The phone's "back" may be a gesture by mistake: it always asks.
    page.onBack = this.askAndLeave
    // A card that came with the page is shown at once, without waiting for the answer to `load`.
    const known = this.card.peek()
    if (known) this.showStored(known)
    void this.card.load()
  }

  private showStored({ url, duration }: SoundCardModel) {
    // A card without a sound changes nothing: `stored` is null from the start, so neither flag
    // holds.
    if (url) this.stored.value = { url, seconds: duration }
  }

  leave = () => {
    // Nothing is lost if there is no new recording and none is running; the mode "stop" means that
    // one is.
    const isSure = this.draft.recording.peek() === null && this.draft.mode.peek() !== 'stop'
    if (isSure) this.page.close()
    else void this.askAndLeave()
  }

  private askAndLeave = async () => {
    // "Leave" is the cancel button of the dialog.
    const isSure = await showConfirmDialog('sound_card_pop_alert', {
      title: tr('确定退出声音录制吗'),
      cancelText: tr('退出'),
      confirmText: tr('继续录制'),
      onCancel: () => true,
      onConfirm: () => false,
    })
    if (isSure) this.page.close()
  }

  private handIn = async () => {
    const answer = await this.draft.handIn((url, seconds) => closeWhenDone(this.page, submitSoundCard(url, seconds)))
    // Without an answer the page stays open, with the recording still in the draft.
    if (!answer) return
    // The number of tries left today: 2 is told in the toast, while 0 or no number gives the short
    // text.
    const left = answer.data ?? 0
    showToast(left > 0 ? `${tr('提交成功，每日可提交3次，当前还剩')}${left}${tr('次哦~')}` : tr('提交成功'))
    this.page.close()
  }

  showOptions = () => showSoundCardOptions(this.askAndDelete)

  private askAndDelete = async () => {
    const isSure = await showConfirmDialog('sound_card_delete_alert', {
      title: tr('删除后，声音名片将无法恢复，确定删除吗？'),
      confirmText: tr('确定 '),
    })
    if (!isSure) return
    // Without an approved card no request is sent. This is looked up after the dialog, so it
    // reflects the state at the time of the answer.
    if (!this.isApproved.peek()) return showToast(tr('没有可删除的声音名片'))
    if (!(await runAction(this, deleteSoundCard))) return
    // Only after the server has deleted the card: a failure above leaves the stored voice
    // playable. The reload then brings `card` in line with the server.
    this.draft.forgetStored()
    void this.card.load()
    showToast(tr('删除成功'))
  }
}
