import './luckyTree.css'
import './prize.css'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { LTPrisesModel, LuckyStoreBuyResult } from '../../models/luckyTree'
import { loadable } from '../../net/loadable'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { runPaidAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { buyLuckyStoreItem, fetchLuckyStoreInfo } from './luckyTreeApi'
import { PrizeCell } from './PrizeCell'
import { showLuckTreeRewardDialog } from './showLuckTreeRewardDialog'
import { whenBoxIsOpen } from './whenBoxIsOpen'

/** The shop where things are bought with the crystals of the tree. */
class LuckyStoreController extends Controller {
  readonly store = this.own(loadable(fetchLuckyStoreInfo))
  private readonly roomId = this.sheet.arguments

  constructor(private sheet: Layer<number>) {
    super()
    void this.store.load()
  }

  close = () => this.sheet.close()

  /** Resolves to whether it was bought. A box is opened at once. */
  buy = async (item: LTPrisesModel): Promise<boolean> => {
    const id = item.isBox ? item.prizeId || item.id : item.id
    const request = () => whenBoxIsOpen(id, buyLuckyStoreItem(id, this.roomId), (bought) => this.show(item, bought))
    if (!(await runPaidAction(this, request, '兑换失败'))) return false
    showToast(tr('兑换成功'))
    return true
  }

  private show({ isBox }: LTPrisesModel, { pumpkin, prize }: LuckyStoreBuyResult) {
    this.store.signal.edit((store) => store?.with({ pumpkin }) ?? null)
    if (isBox) void showLuckTreeRewardDialog(this.roomId, { prizes: prize })
  }
}

export default screen(
  (sheet: Layer<number>) => new LuckyStoreController(sheet),
  (store) => <LuckyStoreSheet store={store} />,
)

const Crystal = ({ size }: { size: number }) => (
  <AppImage source="assets/icons/crystal.png" width={size} height={size} />
)

const LuckyStoreSheet = ({ store }: { store: LuckyStoreController }) => (
  <section>
    <ImageButton
      class="ml-auto flex size-44"
      imageSize={28}
      source="assets/images/room/luck_tree/close.png"
      label={tr('关闭')}
      onTap={store.close}
    />
    <div class="lucky-tree pb-safe">
      <AppImage class="lucky-tree-ground" source="assets/images/room/luck_tree/bg.png" />
      <h2 class="relative pt-16 text-center text-16 font-semibold">{tr('幸运商店')}</h2>
      <div class="scroll-area relative grid min-h-0 flex-1">
        <LoadableView of={store.store} compact>
          {({ product }) => <Goods store={store} products={product} />}
        </LoadableView>
      </div>
      <p class="relative flex items-center justify-center gap-4 py-12 text-14">
        {tr('我的水晶：')}
        <Crystal size={22} />
        <span class="min-w-[3ch] font-number text-16 font-semibold" data-name="crystals">
          {store.store.value?.pumpkin}
        </span>
      </p>
    </div>
  </section>
)

const Goods = ({ store, products }: { store: LuckyStoreController; products: readonly LTPrisesModel[] }) => {
  return (
    <div class="grid grid-cols-3 content-start gap-12 p-20">
      {products.map((item) => (
        <AppButton key={item.id} class="lucky-store-item" onTap={() => showItem(store, item)}>
          <AppImage class="w-[68%]" source={item.icon} fit="contain" />
          <span class="mt-4 max-w-full truncate px-4 text-13 @max-[374px]:text-12">{item.name}</span>
          <span class="lucky-store-price">
            <Crystal size={16} />
            {item.pumpkinCost}
          </span>
        </AppButton>
      ))}
    </div>
  )
}

const showItem = (store: LuckyStoreController, item: LTPrisesModel) =>
  showDialog('luck_tree_shop_item_dialog', (dialog) => {
    const buy = async () => {
      if (await store.buy(item)) dialog.close()
    }
    return (
      <section class="prize-card">
        {item.isBox ? (
          <>
            <AppImage class="absolute -top-40 left-1/2 -translate-x-1/2" source={item.icon} width={84} height={84} />
            <p class="mt-28 mb-16 text-center text-12">
              {tr('打开')}
              <b class="text-accent">{item.name}</b>
              {tr('后可能获得以下奖品任意一个')}
            </p>
            <div class="flex flex-wrap justify-center gap-x-12 gap-y-12">
              {item.blindBoxPrize.map((inside) => (
                <PrizeCell key={inside.id} prize={inside} isSingle />
              ))}
            </div>
          </>
        ) : (
          <PrizeCell prize={item} isLarge isSingle class="mx-auto" />
        )}
        <AppButton class="prize-button mx-auto mt-20 flex w-203 gap-4" onTap={buy} takesOneTap>
          {item.isBox ? tr('开启宝箱') : tr('兑换')}
          <Crystal size={18} />
          <span class="font-number">{item.pumpkinCost}</span>
        </AppButton>
      </section>
    )
  })
