import type { ComponentChildren } from 'preact'
import { AppNavBar } from './AppNavBar'

/** The frame of most pages: a title bar, content that scrolls, and a foot that stays. */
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
  /** The page is nothing but text: it takes the focus itself, so that keys can scroll it. */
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
