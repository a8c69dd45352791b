/*
 * Draws a small greeting button that opens a chat. A tap is tracked first, then `/chatDetails` is
 * opened with the user id as its argument and the scene as a parameter.
 */
import { navigateTo } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

/** Leads into a chat with the author. `class` gives its height and width. */
export function HiButton({ userId, class: look }: { userId: number; class: string }) {
  // Makes no exception for the person's own id, as GreetAuthorButton does.
  const openChat = () => {
    trackEvent('click_square_page', { click_content: '动态Hi' })
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '广场' } })
  }
  return (
    <AppButton class={`gap-2 rounded-14 bg-accent/15 text-12 font-semibold text-accent ${look}`} onTap={openChat}>
      <AppImage source="assets/images/moments/btn_hi.png" width={16} height={16} />
      {tr('嗨')}
    </AppButton>
  )
}
