import { Controller } from '../core/Controller'
import { LocalStore } from '../core/LocalStore'
import { logDebug } from '../core/log'
import { reactive } from '../core/reactive'

declare module '../core/services' {
  interface Services {
    UserMotionStatistics: UserMotionStatistics
  }
}

const TAG = 'UserMotionStatistics'
const secondsSince = (time: number) => Math.floor((Date.now() - time) / 1000)

/** Launches of this day: some things happen at the first of a day only. */
export let todayLaunchTimes = 0

export function updateDailyLaunchCount() {
  const today = new Date().setHours(0, 0, 0, 0)
  const counted = LocalStore.get('app_today_launch_date')
  const isSameDay = counted !== null && new Date(counted).setHours(0, 0, 0, 0) === today
  todayLaunchTimes = isSameDay ? (LocalStore.get('app_today_launch_times') ?? 0) + 1 : 1
  LocalStore.put('app_today_launch_times', todayLaunchTimes)
  LocalStore.put('app_today_launch_date', today)
}

/** How much the person uses the app; the offers of the wallet go by it. */
export class UserMotionStatistics extends Controller {
  readonly appLaunchCount = reactive(LocalStore.get('app_launch_count') ?? 0)
  readonly messageSentCount = reactive(LocalStore.get('message_sent_count') ?? 0)
  /** In rooms, since this start. */
  readonly roomSeconds = reactive(0)
  /** On the mic, since it was last taken. */
  readonly micSeconds = reactive(0)
  /** A paid gift could not be paid. */
  readonly shortOfDiamonds = reactive(false)
  /** What is done once in a run of the app, and was. */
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
    this.roomEnteredAt = Date.now()
  }

  onRoomExited() {
    if (this.roomEnteredAt === null) return
    const spent = secondsSince(this.roomEnteredAt)
    this.roomSeconds.value += spent
    this.roomEnteredAt = null
    logDebug(`Exited room, added ${spent}s to session time. Total: ${this.roomSeconds.peek()}s`, TAG)
  }

  onMicEntered() {
    this.micEnteredAt = Date.now()
    this.micSeconds.value = 0
  }

  /** The seconds since they were last taken; each counts once. */
  takeMicSeconds(): number {
    const spent = this.micEnteredAt === null ? 0 : secondsSince(this.micEnteredAt)
    if (spent <= 0) return 0
    this.micEnteredAt = Date.now()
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
