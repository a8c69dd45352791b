import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { ofAccount } from '../../core/ofAccount'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { showNewcomerSayHiAlert } from '../../home/voice/showNewcomerSayHiAlert'
import { ElementType, type ImMessage, ImSound, ServiceAccount } from '../../models/im'
import { HELLO_APPROVED, type NewcomerHiModel } from '../../models/newcomers'
import type { UserInfoModel } from '../../models/user'
import { loadable } from '../../net/loadable'
import { showToast } from '../../ui/toast'
import { fetchUsers } from '../conversations/conversationApi'
import { dataOf } from '../kinds/dataOf'
import { MessagePageController } from '../page/MessagePageController'
import { sendWritten } from '../sendWritten'
import { writeMessage } from '../writeMessage'
import { downloadGreeting } from './downloadGreeting'
import { fetchNewcomerHiConf } from './noticeApi'

const GREETED = 'newcomer_sayhi_key'
/** Older versions kept one list for all accounts of this device. */
const SHARED = { bindAccount: true }

/** Nobody hears a voice that is still in review. */
const hasVoice = (hi: NewcomerHiModel | null) => Boolean(hi?.audioMsg) && hi!.audioMsgStatus === HELLO_APPROVED

/** People who have just registered, each to be greeted with one tap. */
export class NewcomerListController extends MessagePageController {
  /** Kept for the account that greets: it may be told that a greeting has failed once it has signed out. */
  private readonly ofGreeter = { ...SHARED, ...ofAccount() }
  private readonly greetedUserIds = reactive(this.keptUserIds)
  private readonly asked = new Set<number>()

  constructor(page: Layer) {
    super(page, ServiceAccount.newcomers)
    void this.hiSettings.load().then(this.suggestGreetingOnce)
    this.own(effect(() => void this.loadPeople(this.messages.value)))
  }

  /** The greeting that the person has set up. */
  readonly hiSettings = this.own(loadable(() => fetchNewcomerHiConf(HELLO_APPROVED), { on: ['greetings'] }))

  /** Explains once what a greeting is good for, to whoever has none. */
  private suggestGreetingOnce = () => {
    const hi = this.hiSettings.peek()
    if (this.isClosed || !hi || hi.audioMsg || hi.textMsg || LocalStore.get('newcomer_sayhi_alert_shown')) return
    LocalStore.put('newcomer_sayhi_alert_shown', true)
    void showNewcomerSayHiAlert(false)
  }

  openSettings = () => navigateTo('/newcomerSayhiSetting')

  isGreeted = ({ userId }: UserInfoModel) => this.greetedUserIds.value.includes(String(userId))

  greetNewcomer = async ({ userId }: UserInfoModel) => {
    const hasGreeting = () => hasVoice(this.hiSettings.peek()) || this.hiSettings.peek()?.textMsg
    // A voice may have been approved meanwhile.
    if (!hasGreeting()) await this.hiSettings.load()
    const hi = this.hiSettings.peek()
    if (!hi) return showToast(tr('网络连接失败，请检查网络设置'))
    if (!hasGreeting()) return showToast(tr('请设置打招呼语'))
    const isGreeted = () => this.greetedUserIds.peek().includes(String(userId))
    const noteGreeted = () => this.storeGreeted(userId, true)
    if (isGreeted()) return // a second tap
    noteGreeted()
    const greeting = () =>
      hasVoice(hi) ? this.writeHelloAudio(userId, hi) : writeMessage(userId, { data: hi.textMsg })
    const answer = await sendWritten(`greet ${userId}`, greeting, this.sendChecked, noteGreeted)
    // If it was not sent, the button to greet comes back.
    if (!answer?.isSuccess) this.storeGreeted(userId, false)
  }

  private async writeHelloAudio(userId: number, { audioMsg, audioMsgDuration: duration }: NewcomerHiModel) {
    const url = await downloadGreeting(audioMsg)
    if (url) return writeMessage(userId, { elementType: ElementType.sound, sound: ImSound.whole({ url, duration }) })
    showToast(tr('网络连接失败，请检查网络设置'))
    return null
  }

  private get keptUserIds(): readonly unknown[] {
    return LocalStore.get(GREETED, this.ofGreeter) ?? LocalStore.get(GREETED, SHARED) ?? []
  }

  /** Its answer may come after the page has closed, and others were greeted from the next one. */
  private storeGreeted(userId: number, isGreeted: boolean) {
    const others = this.keptUserIds.filter((id) => id !== String(userId))
    const userIds = isGreeted ? [...others, String(userId)] : others
    this.greetedUserIds.value = userIds
    LocalStore.put(GREETED, userIds, this.ofGreeter)
  }

  /** Loads their current profiles, and whether they are online. */
  private async loadPeople(messages: readonly ImMessage[]) {
    const ids = messages.map((message) => dataOf('new_user_notice', message)?.newUser.userId ?? 0)
    const unknown = [...new Set(ids)].filter((id) => id > 0 && !this.asked.has(id))
    if (unknown.length === 0) return
    for (const id of unknown) this.asked.add(id)
    void find('ImManager').getUserStatus(unknown)
    await fetchUsers(unknown)
  }
}
