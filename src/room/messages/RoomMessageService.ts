import { Controller } from '../../core/Controller'
import { logDebug, logError } from '../../core/log'
import { onChange } from '../../core/onChange'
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
import { beforeFrame } from '../../platform/lifecycle'
import { ListPlace } from '../../ui/list/ListPlace'
import { showToast } from '../../ui/toast'
import { kinds } from '../kinds'
import { textMuteNotice } from '../kinds/roomRichText'
import type { RoomController } from '../RoomController'
import { roomProperties } from '../roomModes'
import { houseRules } from './PublicScreenNotice'
import type { DrawLine, RoomLine } from './RoomLine'
import { TextLine } from './TextLine'

const TAG = 'room'
/** Older ones are forgotten: nobody scrolls back for hours. */
const MOST_LINES = 500
/** Who has scrolled back keeps what they are reading. */
const MOST_WHILE_READING = 5000
/** A lively room writes more than eyes can follow: the more has come at once, the longer it stands before the next. */
const READ_MS = 100
const LONGEST_MS = 2000
/** One looks for one's own words: they stand that long, however few lines came with them. */
const OWN_MS = 1000

/** The room's one ear and its screen: it hears the messages of its own group, and nothing else knows their kinds. */
export class RoomMessageService extends Controller {
  /** The oldest first. */
  readonly lines = reactive<readonly RoomLine[]>([houseRules])
  /** What was not sent stands in the field again. */
  readonly draft = reactive('')
  /** Where one reads on the page: who has scrolled back is led to their own comment. */
  readonly place = new ListPlace()
  private group = ''
  /** Over the line that stands now. */
  private readonly isInGroup = reactive(false)
  private joinings = 0
  private waiting: RoomLine[] = []
  private nextAt = 0
  private stopWaiting = () => {}
  private count = 0

  constructor(
    private room: RoomController,
    private service = find('ImConversationService'),
  ) {
    super()
    const elementTypes = [ElementType.text, ElementType.custom]
    this.own(find('ImMessageHub').register({ elementTypes, onNewMessage: this.hear }))
    this.own(onChange(find('ImManager').isConnected, () => void (this.isInGroup.value = false)))
    this.own(() => void (this.isInGroup.value = true)) // nobody waits any longer
  }

  /** Leaves the group when the visit ends; at once if it has ended, unless the person is in the room again. */
  quitAtEnd(group: string) {
    if (this.group) return
    this.group = group
    const isBack = () => find('RoomManager').room.peek()?.id === this.room.id
    this.own(() => void (isBack() || this.service.quitGroup(group)))
  }

  /** Says whether the room's messages come now. */
  async joinGroup(group: string): Promise<boolean> {
    const { isSuccess } = await this.service.joinGroup(group)
    if (isSuccess) this.joinings++
    this.isInGroup.value = isSuccess
    return isSuccess
  }

  /** Writes a line that only this device sees. */
  addLocalMessage = <Data>(Line: DrawLine<Data>, data: Data) => this.add({ id: `local-${++this.count}`, Line, data })

  /** Changes what some line says: an invitation that was taken up. */
  changeLine<Data>(Line: DrawLine<Data>, change: (data: Data) => Data) {
    this.lines.value = this.lines
      .peek()
      .map((line) => (line.Line === Line ? { ...line, data: change(line.data as Data) } : line))
  }

  /** Who turns the screen off wants it empty. */
  onTextMuteChanged(isMuted: boolean) {
    if (isMuted) {
      this.waiting = []
      this.lines.value = [houseRules]
    }
    this.addLocalMessage(...textMuteNotice(isMuted))
  }

  /** What was written meanwhile stays. */
  giveBack(text: string) {
    this.draft.value = [this.draft.peek(), text].filter(Boolean).join('\n')
  }

  /** What is written while the line is cut stands there, and goes out once one is inside again. */
  private async sayInGroup(comment: ImMessage) {
    for (;;) {
      await untilTrue(this.isInGroup)
      const { joinings } = this
      const answer = await this.service.sendToGroup(comment)
      // Refused by a group that one had to join again, it was not meant.
      const wasCut = answer.status !== 'error' || !this.isInGroup.peek() || joinings !== this.joinings
      if (answer.isSuccess || !wasCut || this.isClosed) return answer
    }
  }

  /** Says whether it was sent. On a slow line several may be on their way. */
  sendComment = async (text: string): Promise<boolean> => {
    if (!text) return false
    noteInteraction()
    this.place.toEnd()
    const { info, myInfo } = this.room.state
    const cloudCustomData = writeSenderInfo(find('UserStore').mineInfo.peek(), myInfo.peek()?.role ?? null)
    const comment = writeMessage(0, { groupId: this.group, data: text, cloudCustomData })
    this.addText(comment.with({ status: 'sending' }))
    this.showWaiting() // who has written waits for nobody
    this.nextAt = Math.max(this.nextAt, Date.now() + OWN_MS)
    const { isSuccess, data, message } = await this.sayInGroup(comment)
    if (this.isClosed) return isSuccess
    if (isSuccess) {
      trackEvent('voice_chat_room_comment', roomProperties(info.peek()))
      const sent = data ?? comment
      this.lines.value = this.lines.peek().map((line) => (line.id === comment.id ? { ...line, data: sent } : line))
    } else {
      this.lines.value = this.lines.peek().filter(({ id }) => id !== comment.id)
      this.giveBack(text)
      if (message) showToast(message)
    }
    return isSuccess
  }

  private hear = (message: ImMessage, { cmd, data }: Payload) => {
    if (!this.group || message.groupId !== this.group) return
    if (message.elementType === ElementType.text) return this.addText(message)
    if (!isRoomCmd(cmd)) return
    try {
      const kind = kinds[cmd]
      const read = kind.read(data)
      kind.apply?.(this.room, read)
      if (kind.Line) this.add({ id: message.id, Line: kind.Line, data: read })
      logDebug(`📋 ${cmd}消息处理成功 - 房间ID: ${this.room.id}`, TAG)
    } catch (error) {
      logError(`❌ ${cmd}消息解析失败: ${error}`, TAG)
    }
  }

  private addText = (message: ImMessage) => this.add({ id: message.id, Line: TextLine, data: message })

  private add(line: RoomLine) {
    // One's own comment comes with the answer and with the others'.
    if ([...this.waiting, ...this.lines.peek().slice(-MOST_LINES / 10)].some(({ id }) => id === line.id)) return
    this.waiting = [...this.waiting.slice(1 - MOST_LINES), line]
    if (this.waiting.length > 1) return
    // What was shown meanwhile, such as one's own comment, stands its time as well.
    this.stopWaiting()
    this.stopWaiting = this.later(Math.max(1, this.nextAt - Date.now()), () => beforeFrame(this.showWaiting))
  }

  private showWaiting = () => {
    if (this.waiting.length === 0) return
    const [, ...before] = this.lines.peek()
    const most = this.place.isAtEnd.peek() ? MOST_LINES : MOST_WHILE_READING
    this.lines.value = [houseRules, ...[...before, ...this.waiting].slice(-most)]
    this.nextAt = Date.now() + Math.min(LONGEST_MS, this.waiting.length * READ_MS)
    this.waiting = []
  }
}
