import { Controller } from '../../core/Controller'
import { addRouteListener, type Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { type MissionItemModel, MissionModel, TaskStatus } from '../../models/mission'
import { loadable } from '../../net/loadable'
import { runPaidAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { ensureDiamondBalance, refreshDiamondBalanceInAllTabs } from '../../wallet/refreshDiamondBalance'
import { CheckinController } from '../checkIn/CheckinController'
import { showSigningSuccessDialog } from '../checkIn/showSigningSuccessDialog'
import { fetchTaskList, receiveTaskReward } from '../missionApi'

const isDone = ({ status }: MissionItemModel) => status === TaskStatus.completed

/** The page where diamonds are earned: by checking in, and by tasks for newcomers and for every day. */
export class MissionCenterController extends Controller {
  readonly tabs = this.own(new TabController())
  /** The own page hands over the list it has: so there is something to see at once. */
  readonly tasks = this.own(
    loadable(fetchTaskList, {
      known: this.page.arguments instanceof MissionModel ? this.page.arguments : null,
      onFirst: (tasks) => this.openTab(tasks),
      isDaily: true,
    }),
  )
  readonly checkin = this.own(new CheckinController())

  constructor(private page: Layer<unknown>) {
    super()
    const known = this.tasks.peek()
    if (known) this.openTab(known)
    void this.tasks.load()
    void ensureDiamondBalance()
    trackEvent('signin_page_show', { enter_type: '我的-任务中心' })
    this.own(addRouteListener(this.onRouteChanged))
  }

  /** Whoever comes back from another page may have completed a task there. */
  private onRouteChanged = (action: string) => {
    if ((action === 'pop' || action === 'replace') && layers.peek().at(-1) === this.page) this.tasks.freshen()
  }

  /** Who has done all tasks for newcomers sees those of the day. */
  private openTab({ newbieTasks }: MissionModel) {
    const open = newbieTasks.every(isDone) ? 1 : 0
    if (this.tabs.index.peek() !== open) this.tabs.select(open)
  }

  checkInToday = async () => {
    const diamonds = await this.checkin.checkIn()
    if (diamonds !== null) void showSigningSuccessDialog(diamonds)
  }

  onTaskButton = async (task: MissionItemModel) => {
    const isNewbie = this.tasks.peek()?.newbieTasks.includes(task)
    const canReceive = task.status === TaskStatus.canReceive
    trackEvent(isNewbie ? 'new_tasks_rewards' : 'daily_tasks_rewards', { content: task.title })
    trackEvent('tasks_click', { click_content: canReceive ? '领取奖励' : '去完成' })
    if (!canReceive) return find('JumpManager').handleLink(task.deeplink)
    const answer = await runPaidAction(this, () => receiveTaskReward(task.id), '领取奖励失败')
    void this.tasks.load()
    refreshDiamondBalanceInAllTabs()
    if (answer) void showSigningSuccessDialog(answer.data ?? 0)
  }
}
