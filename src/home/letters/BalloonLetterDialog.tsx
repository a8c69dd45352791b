import './letter.css'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { keepKeyboardOpen } from '../../ui/input/keyboard'
import { TapToClose } from '../../ui/TapToClose'
import { BalloonLetterController, type BalloonOpening } from './BalloonLetterController'
import { ReadLetter } from './ReadLetter'
import { WriteLetter } from './WriteLetter'

export default screen(
  (dialog: Layer<BalloonOpening>) => new BalloonLetterController(dialog),
  (letter) => <BalloonLetterDialog letter={letter} />,
)

const BalloonLetterDialog = ({ letter }: { letter: BalloonLetterController }) => (
  <section
    class="balloon-letter"
    data-exit={letter.exit.value ?? undefined}
    // Keeps the focus: once it is gone, a tap beside the paper closes the dialog, and what is written is lost.
    onMouseDown={letter.mode.value === 'read' ? undefined : keepKeyboardOpen}
  >
    <TapToClose class={`balloon-letter-dark ${letter.caught ? 'is-slow' : ''}`} onClose={letter.tapOutside} />
    {letter.mode.value === 'read' ? <ReadLetter letter={letter} /> : <WriteLetter letter={letter} />}
  </section>
)
