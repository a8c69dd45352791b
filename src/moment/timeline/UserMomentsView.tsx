/*
 * Shows one person's moments as a timeline. `UserMoments` is both the list that is paged through
 * and the source of the dates, which depend on the moment above. The view differs for the owner,
 * who is invited to write when there is nothing yet.
 */
import type { ProfileSectionInput } from '../../account/profileSections'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { MainButton } from '../../ui/AppButton'
import { PagedListSection } from '../../ui/list/PagedListView'
import { StatusView } from '../../ui/StatusView'
import { MomentCard } from '../card/MomentCard'
import { MomentList } from '../MomentList'
import { momentDateParts } from './momentDateParts'

/** Somebody's moments, as a section of their page. */
class UserMoments extends MomentList {
  constructor(readonly person: ProfileSectionInput) {
    super('user', person.userId)
  }

  reload = () => this.reloadFirstPage()

  /**
   * The first row has nothing above it and gets its full date. With moments of 21:10 and 09:05 on
   * one day, the second gets just "09:05".
   */
  dateOf = (moment: MomentModel, at: number) =>
    momentDateParts(moment.createTimestamp, this.loadedItems.peek()[at - 1]?.createTimestamp)
}

export default screen(
  (person: ProfileSectionInput) => new UserMoments(person),
  (moments) => <UserMomentsView moments={moments} />,
)

const UserMomentsView = ({ moments }: { moments: UserMoments }) => (
  <PagedListSection
    list={moments}
    row={(moment, at) => <MomentCard moment={moment} list={moments} date={moments.dateOf(moment, at)} />}
    rowHeight={240}
    gap={32}
    class="pt-16 pb-32"
    empty={moments.person.isOwn ? <Invitation /> : <StatusView kind="empty" />}
    endText={moments.person.isOwn ? tr('•͈ᴗ⁃͈ 暂时没有更多了 •͈ᴗ⁃͈') : tr('没有更多数据了')}
  />
)

/**
 * The `scene` ends up as `enter_type` in the event that the publishing page tracks when it opens.
 */
const Invitation = () => (
  <StatusView
    kind="good"
    text={tr('发个动态，新的缘分立即开始')}
    action={
      <MainButton onTap={() => navigateTo('/publishMoment', { parameters: { scene: '我的页面' } })}>
        {tr('发布动态')}
      </MainButton>
    }
  />
)
