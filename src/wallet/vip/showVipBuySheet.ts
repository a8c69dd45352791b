import { openSheet } from '../../ui/layers/open'

const vipBuySheet = () => import('./VipBuySheet')

/** Offers a membership where one has come to a limit; the scene names the limit. Settles when the sheet has gone. */
export const showVipBuySheet = (scene = '') => openSheet('vip_buy_sheet', vipBuySheet, scene)
