import { fetchAhead } from '../../core/Slot'
import { openDialog } from '../../ui/layers/open'
import type { LetterOpening } from './BalloonLetterController'

const letterDialog = () => import('./BalloonLetterDialog')

/** Whoever sees the sky will catch a balloon: its letter must not wait for code then. */
export const prepareBalloonDialog = () => fetchAhead(letterDialog)

/** It brings its own dark, and decides itself what a tap beside the paper does. */
export const openBalloonDialog = (opening: LetterOpening) =>
  openDialog('balloon_dialog', letterDialog, opening, { isDismissible: false, barrierOpacity: 0 })
