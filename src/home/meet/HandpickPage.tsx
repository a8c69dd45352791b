import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppNavBar } from '../../ui/AppNavBar'
import { PagedListView } from '../../ui/list/PagedListView'
import { StatusView } from '../../ui/StatusView'
import { HandpickCard } from './HandpickCard'
import { HandpickController } from './HandpickController'

/** The list "遇见心动": people to meet. */
export default screen(
  () => new HandpickController(),
  (people) => (
    <div class="flex h-full flex-col">
      <AppNavBar title={tr('遇见心动')} />
      <PagedListView
        list={people.users}
        row={(user) => <HandpickCard user={user} people={people} />}
        rowHeight={190}
        class="pb-32"
        empty={<StatusView kind="empty" text={tr('这会儿没有新面孔，过一会儿再来看看吧')} />}
      />
    </div>
  ),
)
