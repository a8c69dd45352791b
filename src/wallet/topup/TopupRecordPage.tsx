/*
 * Lists the changes of the diamond balance page by page. The controller owns a paged list that
 * fetches through `fetchBalanceHistory`, and the view draws one `TopupRecordItem` for each record.
 * If there are none, a button leads back to the page before.
 */
import { Controller } from '../../core/Controller'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { goBack } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { TopupRecordModel } from '../../models/payment'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import { Page } from '../../ui/Page'
import { StatusView } from '../../ui/StatusView'
import { fetchBalanceHistory } from '../payment/paymentApi'

class TopupRecordController extends Controller {
  /**
   * Records are told apart by their `id`. The list belongs to the controller through `own`, so it
   * shares the controller's lifetime.
   */
  readonly records = this.own(new PagedListController(fetchBalanceHistory, ({ id }) => id).keepUpToDate())
}

export default screen(
  () => new TopupRecordController(),
  ({ records }) => (
    <Page title={tr('明细记录')}>
      <PagedListView
        list={records}
        row={(record) => <TopupRecordItem record={record} />}
        rowHeight={81}
        empty={
          <StatusView
            kind="good"
            text={tr('充值记录还在冬眠，快来叫醒它呀～')}
            action={
              <AppButton
                class="h-32 min-w-82 rounded-16 bg-accent px-12 text-14 font-semibold text-white"
                onTap={() => goBack()}
              >
                {tr('去充值')}
              </AppButton>
            }
          />
        }
      />
    </Page>
  ),
)

/**
 * The `rowHeight` of 81 given to the list is the sum of the sizes here: 40 of padding, 20 for the
 * reason, 4 between and 17 for the time. Change them together. A reason that wraps onto a second
 * line would be taller than that.
 */
const TopupRecordItem = ({ record }: { record: TopupRecordModel }) => {
  // Decides the colour and the plus sign. 100 shows as +100 in the accent colour, while -30 brings
  // its own minus sign and stays grey, as does 0.
  const isGain = record.changeAmount >= 1
  return (
    <div class="flex items-center gap-8 p-20">
      <div class="min-w-0 flex-1">
        <p class="text-14 leading-20 text-white/80">{record.changeReason}</p>
        <p class="mt-4 font-number text-12 leading-17 text-white/60">
          {formatEpochMillis(record.createTimestamp, 'yyyy/MM/dd HH:mm:ss')}
        </p>
      </div>
      <span class={`font-number text-16 font-medium ${isGain ? 'text-accent' : 'text-white/60'}`}>
        {isGain && '+'}
        {record.changeAmount}
      </span>
      <Diamond size={16} />
    </div>
  )
}
