/*
 * Draws the dialog that asks for stars and, for fewer than five, a suggestion. The controller
 * decides everything: star taps set its score, the button calls confirm() at first, and once
 * `isWriting` is set the text field appears and the same button calls suggest(). Closing goes
 * through the controller too, which tracks a cancelled suggestion.
 */
import './rating.css'
import { assetUrl } from '../../core/assets'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { weightedTextLength } from '../../core/textLength'
import { tr, trCount } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { TextArea } from '../../ui/input/TextArea'
import { WithClose } from '../../ui/layers/WithClose'
import { RatingButton } from './RatingButton'
import { RatingController, STARS } from './RatingController'

/**
 * The layer goes to the controller, which closes it with the score as its result, or with none
 * when the person just leaves.
 */
export default screen(
  (dialog: Layer<undefined, number>) => new RatingController(dialog),
  (rating) => <RatingDialog rating={rating} />,
)

/**
 * Built once, when the module loads. It is set inline as the source of the card's border image,
 * since the address comes from assetUrl().
 */
const card = `url("${assetUrl('assets/images/mine/android_review_dialog_bg.png')}")`

/**
 * Nothing sets `isWriting` back, so the field stays even if the stars are changed afterwards.
 * Tapping the fifth star then still sends five stars after the correction time, without the text.
 * The limit of 200 is measured by weightedTextLength, not in plain characters.
 */
function RatingDialog({ rating }: { rating: RatingController }) {
  const isWriting = rating.isWriting.value
  return (
    <WithClose class="scroll-area max-h-full w-295" onClose={rating.close}>
      <section class="rating-card px-24 pt-155 pb-24 text-center" style={{ borderImageSource: card }}>
        <h2 class="text-16 font-semibold text-page">{tr('给我们 5 星好评送钻石！')}</h2>
        <p class="mt-12 mb-16 text-14 text-[#53535b]">{tr('轻按星星对Lumiq进行评价')}</p>
        <Stars rating={rating} />
        {isWriting && (
          <div class="rating-growing">
            <div class="min-h-0 overflow-hidden pt-12">
              <TextArea
                value={rating.suggestion}
                maxLength={200}
                lengthOf={weightedTextLength}
                placeholder={tr('请输入你的建议')}
                isOneParagraph
                class="h-110 rounded-8 border border-muted/30 bg-white px-20 pt-16 pb-12 text-start text-14 leading-22 text-page"
              />
            </div>
          </div>
        )}
        <div class="mt-24">
          <RatingButton onTap={isWriting ? rating.suggest : rating.confirm}>
            {isWriting ? tr('提交建议') : tr('提交五星好评')}
          </RatingButton>
        </div>
      </section>
    </WithClose>
  )
}

/**
 * Positions count from 0 and scores from 1. With a score of 3, positions 0, 1 and 2 are lit and 3
 * and 4 are empty; tapping position 3 rates 4. A score of 0, as at the start, lights none.
 */
const Stars = ({ rating }: { rating: RatingController }) => (
  <div class="flex justify-center">
    {Array.from({ length: STARS }, (_, at) => (
      <ImageButton
        key={at}
        source={`assets/images/mine/mine_review_start_${rating.score.value > at ? 'light' : 'empty'}.png`}
        label={trCount('#星', at + 1)}
        class="px-6"
        imageSize={32}
        onTap={() => rating.rate(at + 1)}
      />
    ))}
  </div>
)
