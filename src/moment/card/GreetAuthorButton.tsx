import { navigateTo } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { HiButton } from '../../ui/people/HiButton'

/** Leads into a chat with the author. `class` gives its height and width. */
export function GreetAuthorButton({ userId, class: look }: { userId: number; class: string }) {
  const openChat = () => {
    trackEvent('click_square_page', { click_content: '动态Hi' })
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '广场' } })
  }
  return <HiButton class={look} onTap={openChat} />
}
