/*
 * Invites the person to rate, with one button that gives five stars at once. It needs no
 * controller, because it keeps no state: both ways out close the layer, and the button also calls
 * rateFiveStars().
 */
import type { Layer } from '../../core/layers'
import { plainScreen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { WithClose } from '../../ui/layers/WithClose'
import { RatingButton } from './RatingButton'
import { rateFiveStars } from './rateApp'

/** Explains why a rating helps, with a button that gives five stars. */
export default plainScreen((dialog: Layer) => {
  const rate = () => {
    // Closed first, since rateFiveStars() goes on to open a store or show a toast and does not
    // wait for the server.
    dialog.close()
    rateFiveStars()
  }
  return (
    <WithClose class="scroll-area max-h-full w-295" onClose={dialog.close}>
      <section class="flex w-full flex-col items-center gap-12 rounded-20 bg-white p-24">
        <h2 class="text-16 font-semibold text-page">{tr('喜欢Lumiq，打分鼓励')}</h2>
        <p class="text-14 leading-20 text-[#52525a]">
          {tr(
            'Hello~欢迎您来到Lumiq，Lumiq是一个非常年轻的小世界，我们非常重视您的评价，您的每个评价都是对Lumiq成长和进步的最大支持与动力！最后，评价的同时别忘了留下您的昵称或交友宣言哦~',
          )}
        </p>
        <RatingButton onTap={rate}>{tr('五星好评领钻石')}</RatingButton>
      </section>
    </WithClose>
  )
})
