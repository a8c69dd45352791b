import type { ComponentChildren } from 'preact'
import { AppNavBar } from './AppNavBar'

/** A page with a title bar over content that scrolls, and what stays at its foot. */
export const Page = ({
  title,
  showBack,
  actions,
  foot,
  isText = false,
  children,
}: {
  title?: string
  showBack?: boolean
  /** Stand at the end of the title bar. */
  actions?: ComponentChildren
  foot?: ComponentChildren
  /** There is nothing but words to scroll: a keyboard needs the page itself for it. */
  isText?: boolean
  children: ComponentChildren
}) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={title} showBack={showBack} actions={actions} />
    <div class="scroll-area flex min-h-0 flex-1 flex-col" tabIndex={isText ? 0 : undefined}>
      {children}
    </div>
    {foot}
  </div>
)
