/*
 * Keeps a spoken and a written greeting as two drafts and compares each with `saved`, which holds
 * what was handed in last. `conf` brings the server's greeting and fills in the text and the
 * stored voice; from then on `submit` offers the action for the tab that is shown, if that tab has
 * changes. A hand-in that succeeds must update `saved` before it calls `finish`, because that goes
 * through `leave`, which asks about every difference it finds on either tab.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { currentVisibility, openSeenWhile } from '../../core/upToDate'
import { fetchNewcomerHiConf } from '../../im/notices/noticeApi'
import { HELLO_APPROVED, HELLO_IN_REVIEW } from '../../models/newcomers'
import { loadable } from '../../net/loadable'
import { whenDone } from '../../net/whenDone'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { runAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { type StoredVoice, VoiceDraft } from './VoiceDraft'
import { postHelloAudio, postHelloAudioDelete, postHelloText } from './voiceApi'

/**
 * Also the place of the label in the page's tab bar, so the labels there must keep this order.
 */
export const VOICE_TAB = 0
const TEXT_TAB = 1

/** The settings of one's greeting for newcomers: spoken, written, or both. */
export class NewcomerSayHiController extends Controller {
  readonly tabs = this.own(new TabController())
  /** The greeting as the server has it. Until it is known, nothing can be written or recorded over it. */
  readonly conf = this.own(
    loadable(fetchNewcomerHiConf, {
      onKnown: (conf, isFirst) => {
        // What is being recorded or written stays. A text that is only looked at may have changed on another phone.
        const { text } = this.saved.peek()
        // `text` above was read before this line, so the next one compares with the old saved
        // text. Saved "Hi", field "Hi", server "Hello": the field follows. Had the field said "Hi
        // you", it would stay, and count as a change.
        this.saved.value = { ...this.saved.peek(), text: conf.textMsg }
        if (isFirst || this.text.peek() === text) this.text.value = conf.textMsg
        // A later answer leaves the voice alone. Without audio `stored` stays null, and no review
        // status is shown.
        if (isFirst && conf.audioMsg) this.stored.value = { url: conf.audioMsg, seconds: conf.audioMsgDuration }
      },
    }),
  )
  readonly text = reactive('')
  private readonly stored = reactive<StoredVoice | null>(null)
  private readonly isSeen = currentVisibility()
  private readonly isVoiceSeen = computed(() => this.isVoiceShown && this.isSeen.value)
  readonly draft = this.own(
    openSeenWhile(
      this.isVoiceSeen,
      () => new VoiceDraft(this.stored, { leastSeconds: 5, tooShort: tr('声音招呼不能低于5秒哦~') }),
    ),
  )

  readonly isApproved = computed(() => this.hasStatus(HELLO_APPROVED))
  readonly isInReview = computed(() => this.hasStatus(HELLO_IN_REVIEW))
  /** What was handed in last. */
  private readonly saved = reactive({ text: '', recording: this.draft.recording.peek() })
  /** Null: nothing has changed, or the greeting is not known. */
  readonly submit = computed(() => {
    // Only the tab that is shown counts: a changed text does not enable the button for the voice.
    if (!this.conf.value || !this.hasChanges(this.tabs.index.value)) return null
    return this.isVoiceShown ? this.submitVoice : this.submitText
  })

  constructor(private page: Layer) {
    super()
    page.onBack = this.leave
    page.askToLose = () => this.confirmDiscard()
    // Comes last, when all fields are set: `onKnown` uses `saved`, `text` and `stored`, which are
    // declared after `conf`.
    void this.conf.load()
  }

  get isVoiceShown() {
    return this.tabs.index.value === VOICE_TAB
  }

  /**
   * The text is compared by content, so a letter typed and deleted again is no change.
   */
  private hasChanges(tab: number) {
    if (tab === TEXT_TAB) return this.text.value !== this.saved.value.text
    return this.draft.recording.value !== this.saved.value.recording
  }

  /**
   * Needs a stored voice as well: once that is null, the status still held in `conf` no longer
   * shows.
   */
  private hasStatus = (status: number) => this.stored.value !== null && this.conf.value?.audioMsgStatus === status

  private submitVoice = async () => {
    // Read before anything is awaited, so that `saved` gets the recording that was sent, even if
    // the draft changes meanwhile.
    const recording = this.draft.recording.peek()
    const send = (url: string, seconds: number) =>
      whenDone(postHelloAudio(url, seconds), () => this.noteSaved({ recording }))
    if (await this.draft.handIn(send)) await this.finish()
  }
  private submitText = async () => {
    const text = this.text.peek()
    const noteDone = () => {
      // The loaded greeting gets the new text too, without another request. One that is not known
      // stays null.
      this.conf.signal.edit((conf) => conf?.with({ textMsg: text }) ?? null)
      this.noteSaved({ text })
    }
    const send = () => whenDone(postHelloText(text), noteDone)
    if (await runAction(this, send, '设置失败')) await this.finish()
  }

  /**
   * Merges, so that handing in one kind keeps the other: `{ text: 'Hi', recording: a }` with `{
   * recording: b }` becomes `{ text: 'Hi', recording: b }`.
   */
  private noteSaved(saved: Partial<typeof this.saved.value>) {
    this.saved.value = { ...this.saved.peek(), ...saved }
  }

  /**
   * Goes through `leave` and does not close at once: the other tab may still hold something
   * unsaved.
   */
  private finish() {
    showToast(tr('设置成功'))
    return this.leave()
  }

  clearVoice = async () => {
    const isSure = await showConfirmDialog('newcomer_sayhi_delete_alert', {
      title: tr('删除后，声音打招呼将无法恢复，确定删除吗？'),
      confirmText: tr('确定 '),
    })
    // A refusal or a failed request ends here, with the draft untouched.
    if (!isSure || !(await runAction(this, postHelloAudioDelete))) return
    this.draft.recordAgain()
    showToast(tr('清除成功'))
  }

  /** Asks before anything unsaved is lost, and shows the tab where it is. */
  leave = async () => {
    const shown = this.tabs.index.peek()
    // The mode is named after what a tap does next: "stop" means that a recording is running.
    const isRecording = this.draft.mode.peek() === 'stop'
    // The shown tab comes first, so that the question is about what one sees. On the text tab the
    // order is 1, 0, 1: with only the voice changed, the answer is 0.
    const unsaved = [shown, VOICE_TAB, TEXT_TAB].find(
      (tab) => this.hasChanges(tab) || (isRecording && tab === VOICE_TAB),
    )
    // Not a plain truth test: `VOICE_TAB` is 0 and would pass for "nothing unsaved".
    if (unsaved !== undefined) {
      // Must come before the question, whose words depend on the tab that is shown.
      if (unsaved !== shown) this.tabs.select(unsaved)
      if (!(await this.confirmDiscard())) return
    }
    this.page.close()
  }

  // "Leave" is the cancel button of the dialog: `true` means that the changes may be lost.
  private confirmDiscard = () =>
    showConfirmDialog('newcomer_sayhi_setting_pop_alert', {
      title: this.isVoiceShown
        ? tr('正在录制声音，确定放弃录制并退出吗？')
        : tr('你编辑的内容还未保存提交，确定放弃并退出吗？'),
      cancelText: tr('退出'),
      confirmText: this.isVoiceShown ? tr('继续录制') : tr('继续编辑'),
      onCancel: () => true,
      onConfirm: () => false,
    })
}
