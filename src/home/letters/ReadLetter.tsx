/*
 * Shows a caught letter in stages that follow the controller's `flight`. While it is 'far' there
 * is only the unlit balloon, flying in from where it was tapped; after that the paper appears, and
 * at 'landed' the closing hint and the voice bar join it. The paper shows the sender, the words or
 * their loading state, and the reply button. A swipe up and a tap on the hint both end in
 * `pushBack`.
 */
import { useLayoutEffect, useRef } from 'preact/hooks'
import { isFlagOn } from '../../core/remoteFlags'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { isTextCut } from '../../ui/isTextCut'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { failureKind, StatusView } from '../../ui/StatusView'
import { dismissBySwipeUp } from '../dismissBySwipeUp'
import { Balloon } from './Balloon'
import type { BalloonLetterController } from './BalloonLetterController'
import { BalloonVoiceBar } from './BalloonVoiceBar'
import { flyIn } from './flyIn'
import { LetterSender } from './LetterSender'

/** A letter from the sky. Pushed up, it goes back there. */
export function ReadLetter({ letter }: { letter: BalloonLetterController }) {
  // The swipe is bound to the whole group, while the flight animates the balloon alone.
  const group = useRef<HTMLDivElement>(null)
  const balloon = useRef<HTMLDivElement>(null)
  // A layout effect runs before the browser paints, so the balloon is not seen at its final place
  // before it flies. `letter.caught` must be set by the time this mounts.
  useLayoutEffect(() => flyIn(balloon.current!, letter.caught!), [letter])
  useLayoutEffect(() => dismissBySwipeUp(group.current!, letter.pushBack), [letter])
  const { value: flight } = letter.flight
  return (
    <div ref={group} class={`letter-read ${flight === 'landed' ? 'has-landed' : ''}`}>
      <Balloon ref={balloon} image={letter.image} isLit={flight !== 'far'} class="letter-balloon h-scaled-182" />
      {flight !== 'far' && <Paper letter={letter} />}
      {flight === 'landed' && <HintAndVoice letter={letter} />}
    </div>
  )
}

/**
 * `startReply.value` is both the handler and the sign that replying is possible: without one, the
 * button is dimmed and has nothing to call.
 */
const Paper = ({ letter }: { letter: BalloonLetterController }) => (
  <>
    <AppImage class="letter-rope" source="assets/images/home/balloon_letter_rope.png" fit="contain" />
    <article class="letter-paper flex flex-col">
      <LetterSender letter={letter} />
      <Words letter={letter} />
      <AppButton
        class={`mx-auto h-44 gap-6 rounded-22 bg-accent px-32 text-16 font-semibold text-white ${letter.startReply.value ? '' : 'opacity-50'}`}
        onTap={letter.startReply.value}
      >
        <AppImage source="assets/icons/smile.png" width={20} height={20} />
        {tr('立即回复')}
      </AppButton>
    </article>
  </>
)

/** How to close the letter and, if it was spoken, its voice. */
function HintAndVoice({ letter }: { letter: BalloonLetterController }) {
  // The voice bar needs three things: a loaded letter, audio in it, and the remote flag.
  const spoken = letter.loaded.value?.data
  return (
    <>
      <AppButton class="letter-hint" onTap={letter.pushBack}>
        <AppImage source="assets/images/home/balloon_up_arrow.png" width={12} height={12} />
        {tr('上滑关闭')}
      </AppButton>
      {spoken?.audio && isFlagOn('show_sound_balloon') && <BalloonVoiceBar letter={spoken} />}
    </>
  )
}

/**
 * Three outcomes share the same flexible space: a spinner before any answer, a status with a tap
 * to load again, or the text.
 */
function Words({ letter }: { letter: BalloonLetterController }) {
  const { value: loaded } = letter.loaded
  if (!loaded) {
    return (
      <div class="grid min-h-0 flex-1 place-items-center">
        <Spinner />
      </div>
    )
  }
  if (!loaded.data) {
    // A successful answer without a letter counts as 'empty', not as a failure.
    const kind = loaded.isSuccess ? 'empty' : failureKind(loaded)
    return (
      <div class="min-h-0 flex-1">
        <StatusView kind={kind} text={loaded.errorMessage || undefined} imageSize={56} onTap={letter.load} compact />
      </div>
    )
  }
  // The ref is a function of the module, so it stays the same between renders and the text is
  // measured when the paragraph mounts, not on each render.
  return (
    <p ref={scrollWhereLong} class="letter-words own-direction scroll-area fades-below">
      {loaded.data.content}
    </p>
  )
}

/** Only a text that is too long scrolls: on any other, a swipe up has to send the letter back. */
function scrollWhereLong(words: HTMLElement | null) {
  // Preact calls the ref with null on removal, hence the first check. With 'pan-y' the browser
  // takes vertical drags for scrolling.
  if (words && isTextCut(words)) words.style.touchAction = 'pan-y'
}
