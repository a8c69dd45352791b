/*
 * Lays out one moment in two columns: the date or the author on top, then text, pictures and
 * actions in the wide column. A moment without text gets a link in its place that is visible only
 * while focused. Opening the card hands the whole moment to `/momentDetail`.
 */
import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { OpenRow, RowLink } from '../../ui/list/OpenRow'
import { WrittenText } from '../../ui/WrittenText'
import type { MomentList } from '../MomentList'
import type { MomentDate } from '../timeline/momentDateParts'
import { TimelineHead } from '../timeline/TimelineHead'
import { CardActions } from './CardActions'
import { CardHead } from './CardHead'
import { MomentPictures } from './MomentPictures'

interface Props {
  moment: MomentModel
  /**
   * Only its `name` is used, for the tags of the pictures. The same moment 7 gets `newest-7` in
   * one list and `follow-7` in another, to which MomentPictures adds the position: `newest-7-0`.
   */
  list: MomentList
  /** In the list of one person, shown in place of the author. */
  date?: MomentDate
}

/** One moment in a list. A tap beside its buttons opens it. */
export const MomentCard = ({ moment, list, date }: Props) => (
  <OpenRow
    role="article"
    class="grid grid-cols-[72px_minmax(0,1fr)] gap-y-6 pr-20"
    onOpen={() => navigateTo('/momentDetail', { arguments: moment })}
  >
    {date ? <TimelineHead date={date} /> : <CardHead moment={moment} />}
    <div class="col-start-2 flex flex-col items-start gap-12">
      {moment.content ? (
        <WrittenText text={moment.content} lines={8} isLink class="w-full text-14" />
      ) : (
        <RowLink class="sr-only text-12 text-muted focus:not-sr-only">{tr('查看详情')}</RowLink>
      )}
      <MomentPictures
        images={moment.images}
        tag={`${list.name}-${moment.id}`}
        rowClass="-mr-20 pr-20 max-w-[calc(100%+20px)]"
      />
      <CardActions moment={moment} />
    </div>
  </OpenRow>
)
