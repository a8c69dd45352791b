import { AppImage } from '../../ui/picture/AppImage'

/** Shows whether something is chosen, on a light background. */
export const LightCheckmark = ({ isOn }: { isOn: boolean }) =>
  isOn ? (
    <AppImage source="assets/icons/login_checked.png" width={16} height={16} />
  ) : (
    <span class="size-16 rounded-8 border border-muted" />
  )
