import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { AppImage } from '../picture/AppImage'

/** Greets somebody. `class` gives its height and width. */
export const HiButton = ({ onTap, class: look }: { onTap: () => void; class: string }) => (
  <AppButton class={`gap-2 rounded-14 bg-accent/15 text-12 font-semibold text-accent ${look}`} onTap={onTap}>
    <AppImage source="assets/images/moments/btn_hi.png" width={16} height={16} />
    {tr('嗨')}
  </AppButton>
)
