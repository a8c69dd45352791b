import { openSheet } from '../../ui/layers/open'

const topupSheet = () => import('./TopupSheet')

/** Lets the person buy diamonds where they are. Settles when the sheet has gone. */
export const showTopupSheet = (scene = '') => openSheet('topup_sheet', topupSheet, scene)
