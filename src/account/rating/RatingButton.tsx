/*
 * Gives the rating dialogs their shared wide accent button, with the caller's children as its
 * caption.
 */
import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'

export const RatingButton = ({ onTap, children }: { onTap: () => unknown; children: ComponentChildren }) => (
  <AppButton class="h-40 min-w-183 rounded-16 bg-accent px-16 text-16 font-semibold" onTap={onTap}>
    {children}
  </AppButton>
)
