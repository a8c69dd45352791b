import './guide.css'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { GuideHand } from './GuideHand'

interface Props {
  picture: string
  label: string
  /** Stands over the button, and a hand points at it, while people do not know it. */
  hint: string | false
  side: 'left' | 'right'
  onTap: () => void
}

/** A round button on the home tab, with a hint beside it. */
export const GuidedButton = ({ picture, label, hint, side, onTap }: Props) => (
  <AppButton
    class={`absolute bottom-112 flex-col large:bottom-[calc(7rem+40px)] gap-4 text-12 font-medium [text-shadow:0_1px_4px_#0008] ${side === 'left' ? 'left-20' : 'right-20'}`}
    onTap={onTap}
  >
    {hint && (
      <>
        <span class="guide-light" />
        <span class={`guide-words tip-bubble is-above is-${side}`}>{hint}</span>
        <GuideHand class={`is-beside is-${side}`} />
      </>
    )}
    <AppImage source={picture} width={56} height={56} />
    {label}
  </AppButton>
)
