import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { showNewcomerSayHiAlert } from '../../home/voice/showNewcomerSayHiAlert'
import { ElementType, type ImMessage, ImSound, ServiceAccount } from '../../models/im'
import { HELLO_APPROVED, NewcomerHiModel } from '../../models/newcomers'
import type { UserInfoModel } from '../../models/user'
import { showToast } from '../../ui/toast'
import { fetchUsers } from '../conversations/conversationApi'
import { dataOf } from '../kinds/dataOf'
import { MessagePageController } from '../page/MessagePageController'
import { writeMessage } from '../writeMessage'
import { fetchNewcomerHiConf } from './noticeApi'

const GREETED = 'newcomer_sayhi_key'
const OWN = { bindAccount: true }

/** Who has just come, for those who like to welcome people. */
export class NewcomerListController extends MessagePageController {
  /** What the person says to them; null until that is known. */
  readonly hiSettings = reactive<NewcomerHiModel | null>(null)
  readonly greetedUserIds = reactive<readonly unknown[]>(LocalStore.get(GREETED, OWN) ?? [])
  private readonly asked = new Set<number>()

  constructor(page: Layer) {
    super(page, ServiceAccount.newcomers)
    void this.loadNewcomerHiConf().then(this.adviseOnce)
    this.own(effect(() => void this.meet(this.messages.value)))
  }

  loadNewcomerHiConf = async () => {
    const { data } = await fetchNewcomerHiConf(HELLO_APPROVED)
    if (!this.isClosed) this.hiSettings.value = data ?? new NewcomerHiModel()
  }

  /** Who says nothing to newcomers yet hears why it pays. */
  private adviseOnce = () => {
    const hi = this.hiSettings.peek()
    if (this.isClosed || hi?.audioMsg || hi?.textMsg || LocalStore.get('newcomer_sayhi_alert_shown')) return
    LocalStore.put('newcomer_sayhi_alert_shown', true)
    void showNewcomerSayHiAlert(false)
  }

  openSettings = () =>
    navigateTo('/newcomerSayhiSetting', {
      arguments: { config: this.hiSettings.peek(), callback: this.loadNewcomerHiConf },
    })

  isGreeted = ({ userId }: UserInfoModel) => this.greetedUserIds.value.includes(String(userId))

  greetNewcomer = ({ userId }: UserInfoModel) => {
    const hi = this.hiSettings.peek()
    if (hi?.audioMsg && hi.audioMsgStatus === HELLO_APPROVED) {
      const sound = ImSound.of({ url: hi.audioMsg, duration: hi.audioMsgDuration })
      return this.sayHi(writeMessage(userId, { elementType: ElementType.sound, sound }))
    }
    if (!hi?.textMsg) return showToast(tr('请设置打招呼语'))
    return this.sayHi(writeMessage(userId, { data: hi.textMsg }))
  }

  /** Who has not got it can be greeted again. */
  private async sayHi(message: ImMessage) {
    if (!(await this.send(message))) return
    const greeted = [...this.greetedUserIds.peek(), String(message.receiver)]
    this.greetedUserIds.value = greeted
    LocalStore.put(GREETED, greeted, OWN)
  }

  /** Asks who they are by now, and whether they are here. */
  private async meet(messages: readonly ImMessage[]) {
    const ids = messages.map((message) => dataOf('new_user_notice', message)?.newUser.userId ?? 0)
    const unknown = [...new Set(ids)].filter((id) => id > 0 && !this.asked.has(id))
    if (unknown.length === 0) return
    for (const id of unknown) this.asked.add(id)
    void find('ImManager').getUserStatus(unknown)
    const { data } = await fetchUsers(unknown)
    if (!this.isClosed) for (const user of data ?? []) find('UserStore').cache(user)
  }
}
