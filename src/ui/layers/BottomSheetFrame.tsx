import type { ComponentChildren } from 'preact'

interface Props {
  class?: string
  background?: string
  hasHandle?: boolean
  children: ComponentChildren
}

/** The body of the app's sheets: a handle over the content, above the system's own area. */
export const BottomSheetFrame = ({ class: look = '', background, hasHandle = true, children }: Props) => (
  <section class={`scroll-area rounded-t-20 bg-sheet/90 pb-safe blur-behind-8 ${look}`} style={{ background }}>
    {hasHandle && <div class="mx-auto mt-12 h-4 w-40 rounded-2 bg-[#4f5161]" />}
    {children}
  </section>
)
