import './prize.css'
import { Controller } from '../../core/Controller'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { screen } from '../../core/Slot'
import { tr, trCount } from '../../core/translations'
import type { LuckTreeRecordItemModel } from '../../models/luckyTree'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { fetchLuckyTreeRecords } from './luckyTreeApi'

/** Draws have no number of their own, and two may fall into one second. */
const idOf = ({ createTimestamp, times, prize }: LuckTreeRecordItemModel) =>
  `${createTimestamp} ${times} ${prize.map(({ id, num }) => `${id}×${num}`)}`

/** The person's past draws at the lucky tree. */
class LuckTreeRecordsController extends Controller {
  readonly records = this.own(new PagedListController(fetchLuckyTreeRecords, idOf).keepUpToDate())
}

export default screen(
  () => new LuckTreeRecordsController(),
  ({ records }) => (
    <Page title={tr('我的记录')}>
      <PagedListView
        list={records}
        row={(record) => <LuckTreeRecordItem record={record} />}
        rowHeight={172}
        endText={tr('没有更多记录了')}
      />
    </Page>
  ),
)

const LuckTreeRecordItem = ({ record: { times, createTimestamp, prize } }: { record: LuckTreeRecordItemModel }) => (
  <div class="luck-record">
    <p class="flex items-baseline gap-4 px-20 text-14 font-semibold text-[#ffe284]">
      {trCount('#次', times)}
      <span class="ml-auto font-number text-12 font-normal text-white/60">
        {formatEpochMillis(createTimestamp * 1000, 'MM/dd HH:mm')}
      </span>
    </p>
    <div class="scroll-row mt-16 flex gap-16 px-20">
      {prize.map(({ id, icon, name, num }) => (
        <span key={id} class="w-68 shrink-0 text-center text-12">
          <span class="luck-record-tile">
            <AppImage source={icon} width={56} height={56} fit="contain" isLazy />
          </span>
          <span class="mt-6 flex justify-center gap-4">
            <span class="truncate">{name}</span>
            <span class="font-number">×{num}</span>
          </span>
        </span>
      ))}
    </div>
  </div>
)
