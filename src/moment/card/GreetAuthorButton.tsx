import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { HiButton } from '../../ui/people/HiButton'

/** Leads into a chat with the author, unless that is oneself. `class` gives its height and width. */
export function GreetAuthorButton({ userId, class: look }: { userId: number; class: string }) {
  if (userId === find('UserStore').userId) return null
  const openChat = () => {
    trackEvent('click_square_page', { click_content: '动态Hi' })
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '广场' } })
  }
  return <HiButton class={look} onTap={openChat} />
}
