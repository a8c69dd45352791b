import { AppImage } from '../../ui/picture/AppImage'

/** Whether something is chosen, on a light ground. */
export const LightMark = ({ isOn }: { isOn: boolean }) =>
  isOn ? (
    <AppImage source="assets/icons/login_checked.png" width={16} height={16} />
  ) : (
    <span class="size-16 rounded-8 border border-muted" />
  )
