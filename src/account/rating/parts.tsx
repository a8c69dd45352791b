import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'

/** A card in the middle of the screen, with the button that closes it below. Over a keyboard it scrolls. */
export const CardWithClose = ({ onClose, children }: { onClose: () => void; children: ComponentChildren }) => (
  <div class="scroll-area flex max-h-full w-295 flex-col items-center gap-20">
    {children}
    <ImageButton
      source="assets/icons/close_circular_translucent.png"
      label={tr('关闭')}
      class="size-40"
      imageSize={40}
      onTap={onClose}
    />
  </div>
)

export const RatingButton = ({ onTap, children }: { onTap: () => unknown; children: ComponentChildren }) => (
  <AppButton class="h-40 min-w-183 rounded-16 bg-accent px-16 text-16 font-semibold" onTap={onTap}>
    {children}
  </AppButton>
)
