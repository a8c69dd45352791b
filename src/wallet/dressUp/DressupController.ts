/*
 * Drives a page with two tabs, the mall at index 0 and the backpack at index 1, each with its own
 * categories and lists. Route parameters choose the tab and the mall's category at the start. A
 * purchase refreshes the backpack list of its kind and the diamond balance, while putting
 * something on or off edits the loaded list in place. Word that the backpack changed, from here or
 * elsewhere, makes its lists load again.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { onChange } from '../../core/onChange'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { onChanged, tellOtherTabs } from '../../core/upToDate'
import { DressupKind, type ShopProductModel, type ShopPropModel } from '../../models/shop'
import { runAction, runPaidAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { orOfferTopup } from '../orOffer'
import { ensureDiamondBalance, takeDiamondBalance } from '../refreshDiamondBalance'
import { updateDiamondBalance } from '../updateDiamondBalance'
import { CategoryTabs } from './CategoryTabs'
import { changeLook } from './changeLook'
import { refreshDressConfig } from './dressCatalogue'
import { buyDressupItem, fetchDressupProps, fetchDressupTabs, fetchMallProducts, fetchMallTabs } from './shopApi'

/**
 * The products' answer also carries the diamond balance, so that is taken first; the list behind
 * the tab then gets the bare products.
 */
async function fetchProducts(kind: number) {
  const answer = await fetchMallProducts(kind)
  takeDiamondBalance(answer)
  return answer.map(({ products }) => products)
}

/** The mall, which sells avatar frames, chat bubbles and the like, and the backpack with what the person has. */
export class DressupController extends Controller {
  readonly tabs: TabController
  readonly mall: CategoryTabs<ShopProductModel>
  readonly bag: CategoryTabs<ShopPropModel>

  constructor({ parameters: { scene = '', initTab, shopCategory } }: Layer) {
    super()
    // A missing or unreadable `initTab` parses to NaN, which is not above 0, so the mall opens.
    // '1' opens the backpack, and so does a larger number.
    this.tabs = this.own(new TabController(Number.parseInt(initTab ?? '', 10) > 0 ? 1 : 0))
    // NaN when the parameter is missing or not a number, which equals no category's kind.
    const kind = Number.parseInt(shopCategory ?? '', 10)
    this.mall = this.own(
      this.tabs.openOn(0, () => new CategoryTabs(fetchMallTabs, fetchProducts, ({ id }) => id, kind)),
    )
    this.bag = this.own(
      this.tabs.openOn(1, () => new CategoryTabs(fetchDressupTabs, fetchDressupProps, ({ prop }) => prop.id)),
    )
    this.own(onChanged('backpack', () => this.bag.freshen()))
    void refreshDressConfig()
    void ensureDiamondBalance()
    const trackPage = (at: number) => trackEvent('dressup_page', { subpage_name: at ? '我的背包' : '装扮商城', scene })
    // A page that opens on the backpack is reported here, because the handler below is for later
    // switches of the tab.
    if (this.tabs.index.peek() > 0) trackPage(1)
    this.own(onChange(this.tabs.index, trackPage))
  }

  /** True if it was bought. */
  buy = async (kind: number, skuId: number): Promise<boolean> => {
    // Runs through orOfferTopup, and what follows happens whether or not an answer came; success
    // alone gives the toast and the new balance.
    const answer = await runPaidAction(this, () => orOfferTopup(buyDressupItem(skuId), '装扮商城'))
    // Without an answer it may have been bought all the same: the backpack tells.
    void this.bag.listOf(kind)?.refresh()
    tellOtherTabs('backpack')
    if (!answer) return false
    showToast(tr('购买成功'))
    updateDiamondBalance(answer)
    return true
  }

  wearOrTakeOff = async ({ prop: { id, type } }: ShopPropModel, isOn: boolean) => {
    if (!(await runAction(this, () => changeLook(type, id, isOn), '操作失败，请重试'))) return
    // One frame and one bubble can be worn at a time. With frame 3 in use, putting on frame 5
    // marks 5 as used and 3 as unused; taking 5 off leaves the other items as they are. Other
    // kinds, such as medals, can be worn side by side, so their neighbours keep their mark.
    const isExclusive = type === DressupKind.avatarFrame || type === DressupKind.chatBubble
    this.bag.listOf(type)?.mapItems((item) => {
      if (item.prop.id === id) return item.with({ isUse: isOn })
      return isOn && isExclusive ? item.with({ isUse: false }) : item
    })
    showToast(isOn ? tr('已佩戴') : tr('已卸下'))
  }
}
