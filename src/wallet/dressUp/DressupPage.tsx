/*
 * Draws the dress-up page: a tab bar on top, the mall and the backpack as two pages below it, and
 * the diamond balance with a way to top up at the foot. Both pages go through one generic view,
 * which differs by the controller's content, the cell and what stands there when a list is empty.
 * A tap on a cell opens a sheet, which gets the controller and the kind so that it can buy or wear
 * the item.
 */
import type { ComponentChildren } from 'preact'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BackButton } from '../../ui/AppNavBar'
import { Diamond } from '../../ui/Diamond'
import { PagedListView } from '../../ui/list/PagedListView'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { showTopupSheet } from '../topup/showTopupSheet'
import type { CategoryTabs } from './CategoryTabs'
import { DressupController } from './DressupController'
import { ProductCell, PropCell } from './ShopCells'
import { showProductSheet, showPropSheet } from './shopSheets'

/**
 * The controller is made from the page's layer, whose parameters it reads, and is then handed to
 * the view.
 */
export default screen(
  (page: Layer) => new DressupController(page),
  (shop) => <DressupPage shop={shop} />,
)

/**
 * The labels stand in the order of the controller's tab indexes, mall 0 and backpack 1, and the
 * two views below must keep that order too. The empty backpack leads back to the mall by selecting
 * index 0. The balance is read by value for the spoken label, where an unknown one becomes empty
 * text, but handed over as the reactive itself for the visible number.
 */
const DressupPage = ({ shop }: { shop: DressupController }) => (
  <div class="flex h-full flex-col">
    <h1 class="sr-only">{tr('装扮中心')}</h1>
    <header class="grid shrink-0 grid-cols-[46px_1fr_46px] items-center pt-safe">
      <BackButton />
      <WaveTabBar tabs={shop.tabs} labels={[tr('装扮商城'), tr('我的背包')]} align="center" class="h-52" />
    </header>
    <TabPageView tabs={shop.tabs}>
      <CategoryTabsView
        content={shop.mall}
        cell={(product, kind) => <ProductCell product={product} onTap={() => showProductSheet(shop, kind, product)} />}
        empty={<StatusView kind="empty" text={tr('暂无商品')} />}
      />
      <CategoryTabsView
        content={shop.bag}
        cell={(item, kind) => <PropCell item={item} onTap={() => showPropSheet(shop, kind, item)} />}
        empty={
          <StatusView
            kind="good"
            text={tr('你还没有装扮哦？赶去装扮商城挑选吧')}
            action={
              <AppButton
                class="h-36 min-w-96 rounded-18 bg-accent px-16 text-14 text-white"
                onTap={() => shop.tabs.select(0)}
              >
                {tr('去看看')}
              </AppButton>
            }
          />
        }
      />
    </TabPageView>
    <footer class="shrink-0 border-t border-white/6 px-20 pb-safe">
      <AppButton
        class="h-44 gap-6"
        label={`${tr('钻石')} ${find('UserStore').diamonds.value ?? ''} ${tr('充值')}`}
        onTap={() => showTopupSheet('装扮商城')}
      >
        <Diamond size={20} />
        <span class="font-number text-16 font-medium" data-name="balance">
          {find('UserStore').diamonds}
        </span>
        <AppImage source="assets/images/mine/money_add.png" width={16} height={16} />
      </AppButton>
    </footer>
  </div>
)

interface ViewProps<T> {
  content: CategoryTabs<T>
  /**
   * Gets the kind along with the item, since the sheets need it: after a purchase it picks the
   * backpack list to refresh, and for a prop it picks which sheet opens.
   */
  cell: (item: T, kind: number) => ComponentChildren
  /**
   * Shown in place of the rows of a category that has nothing in it, not when the categories
   * themselves fail to load.
   */
  empty: ComponentChildren
}

/**
 * Works for products and props alike, because it never looks into an item and leaves that to
 * `cell`.
 */
function CategoryTabsView<T>({ content, cell, empty }: ViewProps<T>) {
  // Read through `value`, so the view is drawn again when loading ends or a retry begins.
  const state = content.state.value
  if (state.at === 'loading') return <StatusView kind="loading" />
  // A tap on the failure loads the categories again. An empty error message is turned into
  // undefined, so that no blank text is passed on.
  if (state.at === 'failed')
    return (
      <StatusView kind={failureKind(state.answer)} text={state.answer.errorMessage || undefined} onTap={content.load} />
    )
  // Labels and pages come from the same array in the same order, so a tab's index always meets its
  // own list. The kind serves as the key, so it has to be unique among the categories.
  return (
    <div class="flex h-full flex-col">
      <WaveTabBar tabs={state.tabs} labels={state.categories.map(({ name }) => name)} size={14} class="h-44 px-12" />
      <TabPageView tabs={state.tabs}>
        {state.categories.map(({ kind, items }) => (
          <PagedListView
            key={kind}
            list={items}
            row={(item) => <>{cell(item, kind)}</>}
            columns={3}
            gap={12}
            rowHeight={160}
            class="p-20"
            empty={empty}
          />
        ))}
      </TabPageView>
    </div>
  )
}
