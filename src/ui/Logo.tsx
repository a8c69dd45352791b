import { AppImage } from './picture/AppImage'

/** The logo, a third down the screen: on the splash, and behind the login. */
export const Logo = () => (
  <div class="absolute inset-x-0 top-[33%] -translate-y-1/2">
    <AppImage source="assets/icons/main_logo_zh.png" class="w-full" alt="Lumiq" />
  </div>
)
