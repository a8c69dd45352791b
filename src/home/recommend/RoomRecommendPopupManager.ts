import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { addRouteListener } from '../../core/layers'
import { isMainPageVisible } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { type ReadonlySignal, reactive } from '../../core/reactive'
import { Slot } from '../../core/Slot'
import { find, findOrNull } from '../../core/services'
import { isAppSeen } from '../../core/upToDate'
import { RecommendRoomEntrance } from '../../models/party'
import { AppRequest } from '../../net/AppRequest'
import { deviceNow, passedSince } from '../../platform/serverClock'
import { openDialog } from '../../ui/layers/open'

/** Invites whoever stays on the main page into a room now and then: with a banner, or with a card. */
export class RoomRecommendPopupManager extends Controller {
  /** The banner over the main page, or null. */
  readonly banner = reactive<Slot<Controller, Invitation> | null>(null)
  private readonly counts = new Map(KINDS.map((kind) => [kind, { shown: 0, closed: 0, isStopped: false }]))
  private stopWaiting: (() => void)[] = []
  private isVisible = false

  constructor() {
    super()
    this.own(addRouteListener(this.followSight))
    this.own(onChange(isAppSeen, this.followSight))
    this.own(
      find('ImMessageHub').register({
        cmds: [CMD],
        onNewMessage: (_, { data }, cmd) => cmd === CMD && this.show(RecommendRoomEntrance.fromJson(data)),
      }),
    )
    this.followSight()
  }

  /** Starts waiting anew each time that somebody comes to the main page, or back to the app. */
  private followSight = () => {
    const isVisible = isMainPageVisible() && isAppSeen.peek()
    if (isVisible === this.isVisible) return
    this.isVisible = isVisible
    for (const stop of this.stopWaiting) stop()
    this.stopWaiting = isVisible ? KINDS.map((kind) => this.later(kind.afterMs, () => void this.askFor(kind))) : []
  }

  private async askFor(kind: Kind) {
    const count = this.counts.get(kind)!
    const isLongAgo = passedSince((LocalStore.get(kind.shownAt) ?? 0) * 1000) >= kind.gapMs
    if (count.isStopped || !isLongAgo || count.closed >= MOST_CLOSED || count.shown >= MOST_SHOWN) return
    const { code } = await requestRoomRecommendation(kind.type)
    if (code === STOP_ASKING) count.isStopped = true
  }

  /** Shows whatever the server sends, but only while nothing else is open. */
  private show(entrance: RecommendRoomEntrance) {
    const kind = KINDS.find(({ type }) => type === entrance.popupStyle)
    if (!kind || !this.isVisible || findOrNull('LaunchDialogQueue')?.isRunning) return
    const count = this.counts.get(kind)!
    count.shown++
    LocalStore.put(kind.shownAt, Math.floor(deviceNow() / 1000))
    const refuse = () => void count.closed++
    if (kind.type === 1) this.showBanner(entrance, refuse)
    else this.showCard(entrance, refuse)
  }

  private showBanner(entrance: RecommendRoomEntrance, refuse: () => void) {
    const isLeaving = reactive(false)
    const endWith = (run?: () => void) => () => {
      if (isLeaving.peek()) return
      isLeaving.value = true
      this.later(LEAVE_MS, remove)
      run?.()
    }
    const dismiss = endWith()
    const slot: Slot<Controller, Invitation> = new Slot<Controller, Invitation>(
      () => import('./RecommendRoomTopBanner'),
      { entrance, isLeaving, dismiss, refuse: endWith(refuse), accept: endWith(() => enter(entrance)) },
    )
    const remove = () => {
      slot.dispose()
      if (this.banner.peek() === slot) this.banner.value = null
    }
    this.banner.peek()?.dispose()
    this.banner.value = this.own(slot)
    this.later(entrance.countdown > 0 ? entrance.countdown * 1000 : BANNER_MS, dismiss)
  }

  private showCard(entrance: RecommendRoomEntrance, refuse: () => void) {
    void openDialog<RecommendRoomEntrance, 'accepted' | 'refused'>(
      'center_room_recommend_entrance',
      () => import('./RecommendRoomCenterCard'),
      entrance,
      { isDismissible: false },
    ).then((answer) => {
      if (answer === 'accepted') enter(entrance)
      else if (answer === 'refused') refuse()
    })
  }
}

const CMD = 'room_recommend'
const STOP_ASKING = 4999
const MOST_SHOWN = 10
const MOST_CLOSED = 2
const BANNER_MS = 8000
const LEAVE_MS = 300

/** Banner and card: their number for the server, after how long on the main page, and how long after the last one. */
const KINDS = [
  { type: 1, afterMs: 20_000, gapMs: 120_000_000, shownAt: 'top_recommend_last_show_time' },
  { type: 2, afterMs: 5000, gapMs: 60_000_000, shownAt: 'center_recommend_last_show_time' },
] as const
type Kind = (typeof KINDS)[number]

/** What a banner is opened with. Each of the three functions closes it. */
export interface Invitation {
  entrance: RecommendRoomEntrance
  /** Call when the person closes it: after two refusals no more come. */
  refuse: () => void
  /** Call when it is pushed away, which does not count as a refusal. */
  dismiss: () => void
  accept: () => void
  /** It is sliding out. */
  isLeaving: ReadonlySignal<boolean>
}

/** Asks the server to recommend a room, which comes as a message of its own: only the code of the answer counts. */
const requestRoomRecommendation = (type: number) =>
  AppRequest.post('/api/v1/room/recommend/agent/sayhi', { data: { agent_type: type } })

const enter = ({ roomId }: RecommendRoomEntrance) => find('RoomManager').enterRoom(roomId, '系统推荐半屏弹窗')
