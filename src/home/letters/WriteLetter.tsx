/*
 * Lays out the paper for both kinds of writing, chosen by the controller's `mode`. A reply shows
 * the sender above the text and puts the button and the count in one row; a new letter has a
 * title, a button for random text, and the price below the send button. The text lives in the
 * controller, so the field, the random text and the sending all work on the same value.
 */
import { weightedTextLength } from '../../core/textLength'
import { tr, trCount } from '../../core/translations'
import { LONGEST_BALLOON, LONGEST_BALLOON_ANSWER } from '../../models/balloon'
import { AppButton } from '../../ui/AppButton'
import { RandomTextButton } from '../../ui/input/RandomTextButton'
import { sayTooLong } from '../../ui/input/sayTooLong'
import { BareTextArea, TextCount } from '../../ui/input/TextArea'
import { AppImage } from '../../ui/picture/AppImage'
import { Balloon } from './Balloon'
import type { BalloonLetterController } from './BalloonLetterController'
import { LetterSender } from './LetterSender'

/** The paper to write on: a new letter, or a reply. */
export function WriteLetter({ letter }: { letter: BalloonLetterController }) {
  const isAnswer = letter.mode.value === 'reply'
  // The field and the count get the same object, so the number shown and the limit enforced cannot
  // drift apart. Both measure with `weightedTextLength`, not with the plain length of the string.
  const limited = {
    value: letter.text,
    maxLength: isAnswer ? LONGEST_BALLOON_ANSWER : LONGEST_BALLOON,
    lengthOf: weightedTextLength,
  }
  return (
    <div class="letter-write">
      <Balloon image={letter.image} class="w-scaled-88" />
      <AppImage class="letter-rope" source="assets/images/home/balloon_letter_rope.png" fit="contain" />
      <article class="letter-paper flex flex-col">
        {isAnswer ? (
          <LetterSender letter={letter} />
        ) : (
          <h2 class="pb-8 text-center text-18 font-semibold">{tr('诉说此刻心情')}</h2>
        )}
        <BareTextArea
          {...limited}
          class="min-h-0 flex-1 pt-4 text-16 leading-22 placeholder:text-[#b9a496]"
          placeholder={isAnswer ? tr('此刻，我想说...') : tr('向天空说出你的悄悄话...')}
          onTooLong={sayTooLong}
          autoFocus
        />
        {isAnswer ? (
          // In one row: small phones would show two lines of the answer otherwise.
          <div class="grid shrink-0 grid-cols-[1fr_auto_1fr] items-center pt-2 large:flex large:flex-col">
            <ReplyButton letter={letter} />
            <span class="justify-self-end">
              <TextCount {...limited} />
            </span>
          </div>
        ) : (
          <>
            <div class="flex h-40 shrink-0 items-center justify-between">
              <RandomTextButton size={16} color="#3a2a3f" onTap={letter.fillRandomText} />
              <span class="flex">
                <TextCount {...limited} />
              </span>
            </div>
            <SendButton letter={letter} />
          </>
        )}
      </article>
    </div>
  )
}

const BUTTON = 'mx-auto h-44 rounded-22 bg-accent px-32 text-16 font-semibold text-white'

/**
 * The handler doubles as the state: while `reply.value` is empty, the button is dimmed and a tap
 * has no handler. `col-2` puts it in the middle of the three columns, so that the count at the end
 * does not push it off centre.
 */
const ReplyButton = ({ letter }: { letter: BalloonLetterController }) => (
  <AppButton class={`col-2 ${BUTTON} ${letter.reply.value ? '' : 'opacity-50'}`} onTap={letter.reply.value} takesOneTap>
    {tr('确认回复')}
  </AppButton>
)

/**
 * Unlike the reply button, this one keeps its handler while dimmed: a text that is not long enough
 * still reaches `letter.send`, which has to deal with it.
 */
const SendButton = ({ letter }: { letter: BalloonLetterController }) => {
  // Undefined until the config is there, and then neither line shows. A price of 0 shows the free
  // text, and a price of 5 the one that names 5 diamonds. The `!!` keeps a 0 from being drawn as a
  // digit.
  const price = letter.config.balloonConfig.value?.diamondSpent
  return (
    <>
      <AppButton class={`${BUTTON} ${letter.isLongEnough.value ? '' : 'opacity-50'}`} onTap={letter.send} takesOneTap>
        {tr('升起热气球')}
      </AppButton>
      {/* Nothing is called free before the price is known. */}
      <p class="h-20 pt-6 text-center text-12 opacity-60">
        {price === 0 && tr('本次免费')}
        {!!price && trCount('本次消耗 # 钻石', price)}
      </p>
    </>
  )
}
