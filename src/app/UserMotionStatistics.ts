import { Controller } from '../core/Controller'
import { LocalStore } from '../core/LocalStore'
import { logDebug } from '../core/log'
import { reactive } from '../core/reactive'
import { isToday, today } from '../platform/serverClock'

/** Counts how much the person uses the app. The wallet shows its offers by it. */
export class UserMotionStatistics extends Controller {
  readonly appLaunchCount = reactive(LocalStore.get('app_launch_count') ?? 0)
  readonly messageSentCount = reactive(LocalStore.get('message_sent_count') ?? 0)
  /** Time in rooms since this start of the app. */
  readonly roomSeconds = reactive(0)
  /** Time on a seat since it was last taken. */
  readonly micSeconds = reactive(0)
  /** True once there were not enough diamonds for a gift. */
  readonly shortOfDiamonds = reactive(false)
  /** Names of what is done once in a run of the app, and has been done. */
  readonly doneOnce = new Set<string>()
  private roomEnteredAt: number | null = null
  private micEnteredAt: number | null = null

  constructor() {
    super()
    this.appLaunchCount.value++
    LocalStore.put('app_launch_count', this.appLaunchCount.peek())
    logDebug(`App launch count incremented to: ${this.appLaunchCount.peek()}`, TAG)
  }

  onMessageSent() {
    this.messageSentCount.value++
    LocalStore.put('message_sent_count', this.messageSentCount.peek())
    logDebug(`Message sent, total count: ${this.messageSentCount.peek()}`, TAG)
  }

  onRoomEntered() {
    this.roomEnteredAt = performance.now()
  }

  onRoomExited() {
    if (this.roomEnteredAt === null) return
    const spent = secondsSince(this.roomEnteredAt)
    this.roomSeconds.value += spent
    this.roomEnteredAt = null
    logDebug(`Exited room, added ${spent}s to session time. Total: ${this.roomSeconds.peek()}s`, TAG)
  }

  onMicEntered() {
    this.micEnteredAt = performance.now()
    this.micSeconds.value = 0
  }

  /** The seconds on a seat since the last call: each is handed out once. */
  takeMicSeconds(): number {
    const spent = this.micEnteredAt === null ? 0 : secondsSince(this.micEnteredAt)
    if (spent <= 0) return 0
    this.micEnteredAt = performance.now()
    this.micSeconds.value += spent
    return spent
  }

  onMicExited(): number {
    const spent = this.takeMicSeconds()
    this.micEnteredAt = null
    this.micSeconds.value = 0
    return spent
  }
}

const TAG = 'UserMotionStatistics'
const secondsSince = (time: number) => Math.floor((performance.now() - time) / 1000)

/** Counts the launches of this day in the store. */
export function updateDailyLaunchCount() {
  const launches = isToday(LocalStore.get('app_today_launch_date'))
    ? (LocalStore.get('app_today_launch_times') ?? 0) + 1
    : 1
  LocalStore.put('app_today_launch_times', launches)
  LocalStore.put('app_today_launch_date', today())
}
