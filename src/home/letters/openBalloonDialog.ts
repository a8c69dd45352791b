import { preloadScreen } from '../../core/Slot'
import { openDialog } from '../../ui/layers/open'
import type { BalloonOpening } from './BalloonLetterController'

const letterDialog = () => import('./BalloonLetterDialog')

/** Loads the code of the dialog ahead, so that the first tap on a balloon does not wait for it. */
export const prepareBalloonDialog = () => preloadScreen(letterDialog)

/** The dialog draws its own backdrop, and decides itself what a tap beside the paper does. */
export const openBalloonDialog = (opening: BalloonOpening) =>
  openDialog('balloon_dialog', letterDialog, opening, { isDismissible: false, barrierOpacity: 0 })
