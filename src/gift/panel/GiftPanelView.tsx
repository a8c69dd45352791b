/*
 * Lays out the gift panel: receivers if anyone is seated, tabs, a line on what the receiver gains,
 * the gifts, and the foot. What is shown is read from the controller's signals and taps go back to
 * it, so closing the view loses no choice. The view itself remembers just one thing, whether the
 * grid is drawn in full. The scrolling area is keyed by the tab, so another tab starts at the top
 * with a fresh grid.
 */
import { useEffect, useState } from 'preact/hooks'
import { tr, trCount } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { GiftGridCell } from './GiftGridCell'
import { GiftPanelBalanceBar } from './GiftPanelBalanceBar'
import { type GiftPanelController, SORTABLE_TAB_ID, type SortState } from './GiftPanelController'
import { GiftReceiverBar } from './GiftReceiverBar'

interface Props {
  panel: GiftPanelController
  topUpScene: string
  /** Replaces the background and corners, where the panel is part of something else. */
  class?: string
}

/** The gift panel. On a low screen the grid of gifts gets lower. */
export const GiftPanelView = ({
  panel,
  topUpScene,
  class: look = 'rounded-t-16 bg-sheet/90 blur-behind-20',
}: Props) => (
  <section class={`relative flex min-h-0 flex-col ${look}`} data-name="gift_panel">
    {panel.receivers.seats.value.length > 0 && <GiftReceiverBar panel={panel} />}
    <TabBar panel={panel} />
    <GainLine panel={panel} />
    <div class="relative h-scaled-282 min-h-120 shrink">
      <div key={panel.tab.value?.tabId} class="scroll-area h-full">
        <TabContent panel={panel} />
      </div>
      <div class="pointer-events-none absolute inset-x-0 bottom-0 h-40 bg-linear-to-t from-sheet to-sheet/0" />
    </div>
    <GiftPanelBalanceBar panel={panel} topUpScene={topUpScene} />
  </section>
)

const TabBar = ({ panel }: { panel: GiftPanelController }) => (
  <div class="scroll-row flex h-38 gap-4 px-8 pt-8" role="tablist">
    {panel.model.value?.tabs.map(({ tabId, tabName }) => {
      // Compared with the tab in effect, not with `tabId`: that is null until somebody chooses,
      // and the first tab should be marked even then.
      const isChosen = tabId === panel.tab.value?.tabId
      return (
        <button
          type="button"
          key={tabId}
          role="tab"
          aria-selected={isChosen}
          class={`relative flex shrink-0 items-center gap-4 px-8 text-14 ${isChosen ? 'font-semibold text-[#ff87c5]' : 'text-white/50'}`}
          onClick={() => panel.selectTab(tabId)}
        >
          {tabName}
          {tabId === SORTABLE_TAB_ID && <GiftSortArrows state={panel.sortState.value} />}
          {isChosen && <span class="absolute bottom-0 left-1/2 h-2 w-8 -translate-x-1/2 rounded-1 bg-[#ff87c5]" />}
        </button>
      )
    })}
  </div>
)

/**
 * A tap on the tab that is already open goes from none to ascending, descending and back. The
 * arrow of the current order is pink; with 'none' both are pale.
 */
const GiftSortArrows = ({ state }: { state: SortState }) => (
  <span class="flex flex-col gap-2">
    {(['asc', 'desc'] as const).map((order) => (
      <AppImage
        key={order}
        source={`assets/icons/gift_tab_${order === 'asc' ? 'up' : 'down'}_arrow.png`}
        width={7}
        height={5}
        color={state === order ? '#ff87c5' : '#ffffff80'}
      />
    ))}
  </span>
)

/** What the receiver gains by the selected gift. */
const GainLine = ({ panel }: { panel: GiftPanelController }) => {
  // The paragraph is drawn even when it has nothing to say, so the grid below doesn't jump as the
  // selection changes.
  const gift = panel.selectedGift.value
  return (
    <p class="h-18 shrink-0 truncate px-16 text-12 leading-18 text-white/60">
      {gift !== null &&
        gift.targetDiamondIncrease !== 0 &&
        `${tr('收礼人')}${trCount(' +#钻石，', gift.targetDiamondIncrease)}+${gift.charmValue}${tr('魅力值')}`}
    </p>
  )
}

/**
 * Asks what is missing before it counts the gifts: a backpack still on its way has none either,
 * and would be called empty. The `load` that comes with a failure fetches just what this tab
 * lacks, the catalogue or the backpack.
 */
const TabContent = ({ panel }: { panel: GiftPanelController }) => {
  const { value: missing } = panel.missing
  if (missing) {
    const { failure, load } = missing
    if (!failure) return <StatusView kind="loading" />
    return <StatusView kind={failureKind(failure)} text={failure.errorMessage || undefined} onTap={load} />
  }
  return panel.gifts.value.length === 0 ? <EmptyBackpack panel={panel} /> : <GiftGrid panel={panel} />
}

/** More than fit into the panel. The others are drawn once it has slid in. */
const DRAWN_FIRST = 20
/**
 * Milliseconds from the grid's first drawing.
 */
const SLIDE_MS = 350

/**
 * Of 60 gifts the first 20 are drawn at once, five rows of four, and all 60 after the delay, since
 * `slice` with an undefined end goes to the last. A change of tab mounts a new grid, which starts
 * with 20 again.
 */
function GiftGrid({ panel }: { panel: GiftPanelController }) {
  const [isWhole, setWhole] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setWhole(true), SLIDE_MS)
    // The tab may change or the panel close before the time is up; the timer must not outlive its
    // grid.
    return () => clearTimeout(timer)
  }, [])
  return (
    <div class="grid grid-cols-4 large:grid-cols-3 gap-x-[calc(12*var(--scale))] gap-y-[calc(4*var(--scale))] px-[calc(16*var(--scale))] pt-[calc(8*var(--scale))] pb-[calc(40*var(--scale))]">
      {panel.gifts.value.slice(0, isWhole ? undefined : DRAWN_FIRST).map((gift) => (
        <GiftGridCell key={gift.id} gift={gift} panel={panel} />
      ))}
    </div>
  )
}

/**
 * The link leads to the first tab, and loads the catalogue again if that had failed.
 */
const EmptyBackpack = ({ panel }: { panel: GiftPanelController }) => (
  <p class="flex h-full items-center justify-center text-12 text-white/60">
    {tr('礼物背包空啦，去')}
    <AppButton class="p-4 font-semibold text-white underline" onTap={panel.selectFirstTab}>
      {tr('热门')}
    </AppButton>
    {tr('看看吧')}
  </p>
)
