import { cappedCount } from '../../core/cappedCount'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  icon: string
  label: string
  count: number
  onTap: () => unknown
  class?: string
}

/** An icon with a number beside it, such as that of the likes. */
export const CountButton = ({ icon, label, count, onTap, class: look = '' }: Props) => (
  <AppButton
    class={`h-40 justify-start gap-4 font-number text-12 text-white/60 ${look}`}
    label={`${label} ${count}`}
    onTap={onTap}
  >
    <AppImage source={icon} width={24} height={24} />
    {cappedCount(count, 999)}
  </AppButton>
)
