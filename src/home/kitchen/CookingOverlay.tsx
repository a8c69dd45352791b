import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'

/** Covers the page while two emoji are being cooked: nothing else can be tapped. */
export const CookingOverlay = () => (
  <div class="absolute inset-0 z-2 flex flex-col items-center justify-center gap-12 bg-black/45 text-14 text-white">
    <AppImage class="kitchen-pot" source="assets/images/emoji_kitchen/cooking.png" width={120} height={120} />
    <p class="kitchen-dots">{tr('制作中')}</p>
  </div>
)
