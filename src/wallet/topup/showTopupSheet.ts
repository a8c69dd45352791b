import { openSheet } from '../../ui/layers/open'

const topupSheet = () => import('./TopupSheet')

/** Opens the sheet to buy diamonds. Settles when it has closed. */
export const showTopupSheet = (scene = '') => openSheet('topup_sheet', topupSheet, scene, { outlivesPage: true })
