import { tr } from '../../core/translations'
import { SpinningIconButton } from './SpinningIconButton'

/** The dice beside a text box, with its label: a tap suggests a text. */
export const RandomTextButton = ({ onTap, size = 20, color }: { onTap: () => void; size?: number; color?: string }) => (
  <SpinningIconButton
    source="assets/icons/random.png"
    label={tr('帮我想想')}
    durationMs={800}
    size={size}
    color={color}
    onTap={onTap}
  >
    <span class="text-14">{tr('帮我想想')}</span>
  </SpinningIconButton>
)
