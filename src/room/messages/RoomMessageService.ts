import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { onChange } from '../../core/onChange'
import { reportNoAnswer } from '../../core/reachability'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { untilTrue } from '../../core/untilTrue'
import { noteInteraction } from '../../im/notificationAlert'
import type { Payload } from '../../im/payloadOf'
import { writeMessage } from '../../im/writeMessage'
import { ElementType, type ImMessage } from '../../models/im'
import { isRoomCmd } from '../../models/roomKinds'
import { writeSenderInfo } from '../../models/senderInfo'
import { isUnanswered } from '../../net/isUnanswered'
import { beforeFrame } from '../../platform/lifecycle'
import { serverNow } from '../../platform/serverClock'
import { ListPlace } from '../../ui/list/ListPlace'
import { showToast } from '../../ui/toast'
import { roomMessageKinds } from '../kinds'
import { textMuteNotice } from '../kinds/roomRichText'
import type { RoomController } from '../RoomController'
import { commentProperties } from '../roomProperties'
import { houseRules } from './PublicScreenNotice'
import type { DrawRow, ScreenRow } from './ScreenRow'
import { TextLine } from './TextLine'

const TAG = 'room'
/** Older ones are forgotten: nobody scrolls back for hours. */
const MOST_ROWS = 500
/** Who has scrolled back keeps what they are reading. */
const MOST_WHILE_READING = 5000
/** New rows are shown in batches. The next one waits this long for each row of the last, so that it can be read. */
const READ_MS = 100
const LONGEST_MS = 2000
/** After one's own comment the next batch waits at least this long. */
const OWN_MS = 1000

/** Receives the messages of the room's group, and holds the rows of its public screen. */
export class RoomMessageService extends Controller {
  /** The oldest first. */
  readonly rows = reactive<readonly ScreenRow[]>([houseRules])
  /** Text that was not sent: the field for comments opens with it. */
  readonly draft = reactive('')
  /** The scroll position on the page. One's own comment scrolls it to the end. */
  readonly place = new ListPlace()
  private group = ''
  /** Whether the group was joined on the current connection. */
  private readonly isInGroup = reactive(false)
  private joinCount = 0
  private waiting: ScreenRow[] = []
  private seen = new Set<string>()
  private nextAt = 0
  private stopWaiting = () => {}
  private localRowCount = 0

  constructor(
    private room: RoomController,
    private service = find('ImConversationService'),
  ) {
    super()
    const elementTypes = [ElementType.text, ElementType.custom]
    this.own(find('ImMessageHub').register({ elementTypes, onNewMessage: this.onMessage }))
    this.own(onChange(find('ImManager').isConnected, this.onConnectionChanged))
    this.own(() => void (this.isInGroup.value = true)) // ends the wait of `sendToGroup`
  }

  private onConnectionChanged = (isConnected: boolean) => {
    if (!isConnected) this.latest('join') // what is still said of the old connection is outdated
    this.isInGroup.value = false
  }

  /** Leaves the group when the visit ends; at once if it has ended, unless the person is in the room again. */
  quitAtEnd(group: string) {
    if (this.group) return
    this.group = group
    const isBack = () => find('RoomManager').room.peek()?.id === this.room.id
    this.own(() => {
      if (!isBack()) void this.service.quitGroup(group)
    })
  }

  /** Has the room's messages come from now on. Whoever is refused may be in the group already, and writes as before. */
  async joinGroup(group: string) {
    const fresh = this.latest('join')
    const answer = await this.service.joinGroup(group)
    if (answer.isSuccess) this.joinCount++
    // The connection may stand all the same: then nothing else would have it asked again.
    if (isUnanswered(answer)) reportNoAnswer()
    if (fresh()) this.isInGroup.value = !isUnanswered(answer)
    return answer
  }

  /** Writes a row that only this device sees. */
  addLocalMessage = <Data>(Row: DrawRow<Data>, data: Data) =>
    this.add({ id: `local-${++this.localRowCount}`, Row, data })

  /** Changes the data of all rows that `Row` draws. */
  changeRows<Data>(Row: DrawRow<Data>, change: (data: Data) => Data) {
    this.rows.value = this.rows
      .peek()
      .map((row) => (row.Row === Row ? { ...row, data: change(row.data as Data) } : row))
  }

  /** Turning the public screen off also empties it. */
  onTextMuteChanged(isMuted: boolean) {
    if (isMuted) {
      this.waiting = []
      this.rows.value = [houseRules]
    }
    this.addLocalMessage(...textMuteNotice(isMuted))
  }

  /** Adds to the draft, where something newer may stand by now. */
  addToDraft(text: string) {
    this.draft.value = [this.draft.peek(), text].filter(Boolean).join('\n')
  }

  /** Sends a comment. While the connection is lost it waits until the group is joined again. */
  private async sendToGroup(comment: ImMessage) {
    for (;;) {
      await untilTrue(this.isInGroup)
      const { joinCount } = this
      const answer = await this.service.sendToGroup(comment)
      // A refusal does not count if the group had to be joined again: the server had only forgotten the person.
      const wasCut = answer.status !== 'error' || !this.isInGroup.peek() || joinCount !== this.joinCount
      if (answer.isSuccess || !wasCut || this.isClosed) return answer
    }
  }

  /** True if it was sent. Several may be on their way at once. */
  sendComment = async (text: string): Promise<boolean> => {
    if (!text) return false
    noteInteraction()
    this.place.scrollToEnd()
    const { info, myInfo } = this.room.state
    const cloudCustomData = writeSenderInfo(find('UserStore').mineInfo.peek(), myInfo.peek()?.role ?? null, serverNow())
    const comment = writeMessage(0, { groupId: this.group, data: text, cloudCustomData })
    this.addText(comment.with({ status: 'sending' }))
    this.showWaiting() // one's own comment shows at once
    this.nextAt = Math.max(this.nextAt, performance.now() + OWN_MS)
    const { isSuccess, data, message } = await this.sendToGroup(comment)
    if (this.isClosed) return isSuccess
    if (isSuccess) {
      trackEvent('voice_chat_room_comment', commentProperties(info.peek()))
      const sent = data ?? comment
      this.rows.value = this.rows.peek().map((row) => (row.id === comment.id ? { ...row, data: sent } : row))
    } else {
      this.rows.value = this.rows.peek().filter(({ id }) => id !== comment.id)
      this.addToDraft(text)
      if (message) showToast(message)
    }
    return isSuccess
  }

  private onMessage = (message: ImMessage, { cmd, data }: Payload) => {
    if (!this.group || message.groupId !== this.group) return
    if (message.elementType === ElementType.text) return this.addText(message)
    if (!isRoomCmd(cmd)) return
    try {
      const kind = roomMessageKinds[cmd]
      const read = kind.read(data)
      kind.apply?.(this.room, read)
      if (kind.Row) this.add({ id: message.id, Row: kind.Row, data: read })
      logDebug(`📋 ${cmd}消息处理成功 - 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ ${cmd}消息解析失败: ${error}`, TAG)
    }
  }

  private addText = (message: ImMessage) => this.add({ id: message.id, Row: TextLine, data: message })

  private add(row: ScreenRow) {
    // One's own comment also arrives as a message of the group, and after a cut any may come again, long afterwards.
    if (this.seen.has(row.id)) return
    this.seen.add(row.id)
    if (this.seen.size > MOST_WHILE_READING) this.seen.delete(this.seen.values().next().value!)
    this.waiting = [...this.waiting.slice(1 - MOST_ROWS), row]
    if (this.waiting.length > 1) return
    // `nextAt` may have moved since the timer was set, by one's own comment.
    this.stopWaiting()
    this.stopWaiting = this.later(Math.max(1, this.nextAt - performance.now()), () => beforeFrame(this.showWaiting))
  }

  private showWaiting = () => {
    if (this.waiting.length === 0) return
    const [, ...before] = this.rows.peek()
    const most = this.place.isAtEnd.peek() ? MOST_ROWS : MOST_WHILE_READING
    this.rows.value = [houseRules, ...[...before, ...this.waiting].slice(-most)]
    this.nextAt = performance.now() + Math.min(LONGEST_MS, this.waiting.length * READ_MS)
    this.waiting = []
  }
}
