import type { ComponentChildren } from 'preact'
import { AppNavBar } from './AppNavBar'

/** A page with a title bar over content that scrolls, and what stays at its foot. */
export const Page = ({
  title,
  showBack,
  actions,
  foot,
  children,
}: {
  title?: string
  showBack?: boolean
  /** Stand at the end of the title bar. */
  actions?: ComponentChildren
  foot?: ComponentChildren
  children: ComponentChildren
}) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={title} showBack={showBack} actions={actions} />
    <div class="scroll-area flex min-h-0 flex-1 flex-col">{children}</div>
    {foot}
  </div>
)
