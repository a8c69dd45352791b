import { Controller } from '../../core/Controller'
import { addRouteListener, type Layer, layers } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import { type MissionItemModel, MissionModel, TaskStatus } from '../../models/mission'
import { runPaidAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { ensureDiamondBalance, refreshDiamondBalanceInAllTabs } from '../../wallet/refreshDiamondBalance'
import { CheckinController } from '../checkIn/CheckinController'
import { showSigningSuccessDialog } from '../checkIn/showSigningSuccessDialog'
import { fetchTaskList, receiveTaskReward } from '../missionApi'

const isDone = ({ status }: MissionItemModel) => status === TaskStatus.completed

/** The page where diamonds are earned: by checking in, and by tasks for newcomers and for every day. */
export class MissionCenterController extends Controller {
  readonly tasks = reactive<MissionModel | null>(null)
  readonly hasFailed = reactive(false)
  readonly tabs = this.own(new TabController())
  readonly checkin = this.own(new CheckinController())

  /** The own page hands over the list it has: so there is something to see at once. */
  constructor(private page: Layer<unknown>) {
    super()
    if (page.arguments instanceof MissionModel) this.show(page.arguments)
    void this.reload()
    void ensureDiamondBalance()
    trackEvent('signin_page_show', { enter_type: '我的-任务中心' })
    this.own(addRouteListener(this.onRouteChanged))
  }

  /** Whoever comes back from another page may have completed a task there. */
  private onRouteChanged = (action: string) => {
    if ((action === 'pop' || action === 'replace') && layers.peek().at(-1) === this.page) this.reload.freshen()
  }

  readonly reload = this.own(
    upToDate(
      () => {
        this.hasFailed.value = false
        return fetchTaskList()
      },
      {
        show: ({ data }) => {
          if (data) this.show(data)
          else this.hasFailed.value = true
        },
      },
    ),
  )

  private show(tasks: MissionModel) {
    const isFirst = this.tasks.peek() === null
    this.tasks.value = tasks
    const open = tasks.newbieTasks.every(isDone) ? 1 : 0
    if (isFirst && this.tabs.index.peek() !== open) this.tabs.select(open)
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
    void this.reload()
    refreshDiamondBalanceInAllTabs()
    if (answer) void showSigningSuccessDialog(answer.data ?? 0)
  }
}
