import { cappedCount } from '../core/cappedCount'
import { tr } from '../core/translations'

/** The number of unread messages; nothing at 0. */
export const UnreadBadge = ({ count, class: look = 'h-18 min-w-18 text-12' }: { count: number; class?: string }) =>
  count > 0 ? (
    <span
      class={`flex shrink-0 items-center justify-center rounded-full bg-danger px-4 font-number font-bold text-white ${look}`}
    >
      {cappedCount(count, 99)}
      <span class="sr-only"> {tr('条未读')}</span>
    </span>
  ) : null
