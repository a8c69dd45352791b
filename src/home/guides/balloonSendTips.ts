import { openDialog } from '../../ui/layers/open'

const preTips = () => import('./BalloonSendPreTipsDialog')
const tips = () => import('./BalloonSendTipsDialog')

/** Advice before the first balloon: what is never answered, and then what is. True: it was read to its end. */
export async function showBalloonSendPreTips(): Promise<boolean> {
  const goesOn = await openDialog<undefined, boolean>('balloon_send_pre_tips_dialog', preTips, undefined)
  if (!goesOn) return false
  return (await openDialog<undefined, boolean>('balloon_send_tips_dialog', tips, undefined)) === true
}
