import { openSheet } from '../../ui/layers/open'

const vipBuySheet = () => import('./VipBuySheet')

/** Offers a membership to who has reached a limit, which `scene` names. Settles when the sheet has closed. */
export const showVipBuySheet = (scene = '') => openSheet('vip_buy_sheet', vipBuySheet, scene, { outlivesPage: true })
