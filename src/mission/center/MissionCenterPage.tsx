/*
 * Puts together the page where diamonds are earned: the balance in the title bar, the check-in
 * card, and the tasks under two tabs. One `MissionCenterController` serves them all and holds the
 * tabs, the week and the task lists. Card and tasks each have their own `LoadableView`, so one can
 * be shown while the other still loads.
 */
import { Diamond } from '../../ui/Diamond'
import './missionCenter.css'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { CheckinCard } from './CheckinCard'
import { MissionCenterController } from './MissionCenterController'
import { TaskList } from './TaskList'

/**
 * The first function makes the controller for the layer, the second draws it; the layer's
 * arguments may bring a task list that shows at once.
 */
export default screen(
  (page: Layer<unknown>) => new MissionCenterController(page),
  (center) => <MissionCenterPage center={center} />,
)

/**
 * The order of labels and lists in `Tasks` has to match `openTab` in the controller: 0 is for
 * newcomers, 1 for every day. It picks 1 when all newcomer tasks are completed, and also when
 * there are none.
 */
const MissionCenterPage = ({ center }: { center: MissionCenterController }) => (
  <div class="mission-center h-full pb-safe">
    <Page title={tr('福利中心')} actions={<BalanceChip />}>
      <CheckinCard center={center} />
      <Tasks center={center} />
    </Page>
  </div>
)

/**
 * Shows the balance from `UserStore`, the same one that the top-up sheet and the fertiliser sheet
 * rely on, and leads to the top-up page.
 */
const BalanceChip = () => (
  <AppButton class="h-40 px-10" onTap={() => navigateTo('/topup', { parameters: { scene: '我的页面' } })}>
    <span class="flex h-24 items-center gap-4 rounded-12 bg-white/15 px-8 font-number text-14 font-medium">
      <Diamond size={16} />
      {find('UserStore').diamonds}
      <AppImage source="assets/images/mine/money_add.png" width={14} height={14} />
    </span>
  </AppButton>
)

/** They scroll by themselves; where large letters leave too little of them, the page does as well. */
const Tasks = ({ center }: { center: MissionCenterController }) => (
  <section class="mission-tasks mx-16 mt-16 flex min-h-240 flex-1 flex-col overflow-hidden rounded-20 bg-white text-page">
    <LoadableView of={center.tasks}>
      {(tasks) => (
        <>
          <WaveTabBar
            tabs={center.tabs}
            labels={[tr('新手福利'), tr('每日福利')]}
            indicator="assets/images/common/tab_indicator_line.png"
            class="h-56 px-8"
          />
          <TabPageView tabs={center.tabs}>
            <TaskList tasks={tasks.newbieTasks} onButton={center.onTaskButton} />
            <TaskList tasks={tasks.dailyTasks} onButton={center.onTaskButton} />
          </TabPageView>
        </>
      )}
    </LoadableView>
  </section>
)
