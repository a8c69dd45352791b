import type { ComponentChildren } from 'preact'

/** The body of the app's sheets: a handle over the content, above the system's own area. */
export const BottomSheetFrame = ({ class: look = '', children }: { class?: string; children: ComponentChildren }) => (
  <section class={`scroll-area rounded-t-20 bg-sheet/90 pb-safe backdrop-blur-sm ${look}`}>
    <div class="mx-auto mt-12 h-4 w-40 rounded-2 bg-[#4f5161]" />
    {children}
  </section>
)
