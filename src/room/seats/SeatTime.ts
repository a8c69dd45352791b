/*
 * Runs one interval between `start` and `stop` and posts the seconds the statistics hand over.
 * `stop` posts the remainder at once.
 */
import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { find } from '../../core/services'
import { postMicDuration } from '../roomApi'

const REPORT_MS = 30_000

/** Reports to the server how long the person sits on a seat, every half minute, and each second once. */
export class SeatTime extends Controller {
  private timer: ReturnType<typeof setInterval> | null = null

  constructor(
    private roomId: number,
    private statistics = find('UserMotionStatistics'),
  ) {
    super()
    this.own(() => this.stop())
  }

  start() {
    // `timer` doubles as the running flag: a second `start` would otherwise leave an interval that
    // nothing clears.
    if (this.timer) return
    this.statistics.onMicEntered()
    this.timer = setInterval(() => void this.report(this.statistics.takeMicSeconds()), REPORT_MS)
  }

  stop() {
    if (!this.timer) return
    clearInterval(this.timer)
    this.timer = null
    void this.report(this.statistics.onMicExited())
  }

  /**
   * Zero seconds are not posted. A failed post is only logged, not repeated.
   */
  private async report(seconds: number) {
    if (seconds <= 0) return
    const { isSuccess } = await postMicDuration(this.roomId, seconds)
    if (!isSuccess) logError(`❌ 上麦时长上报失败: ${seconds} s`, 'room')
  }
}
