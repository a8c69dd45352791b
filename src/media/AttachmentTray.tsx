/*
 * Draws the items of an `Attachments` as a row of thumbnails that can be scrolled. It holds no
 * state: taps call `remove` or `add` there, and the changed values draw the row again.
 */
import { tr } from '../core/translations'
import { ImageButton } from '../ui/AppButton'
import { AppImage } from '../ui/picture/AppImage'
import type { Attachments } from './Attachments'

/** Shows the attachments of a post or of feedback side by side, with a button to add more. */
export function AttachmentTray({ attachments }: { attachments: Attachments<any> }) {
  // Null once nine are held: the button then goes, and comes back when one is removed.
  const add = attachments.add.value
  // The negative margin and the equal padding let the row scroll to the edges while its first
  // thumbnail stays in line with the page.
  return (
    <div class="scroll-row -mx-20 flex gap-8 px-20">
      {attachments.items.value.map((item) => (
        <div
          key={item}
          class="relative grid size-80 shrink-0 place-items-center overflow-hidden rounded-20 bg-field text-12 text-muted"
        >
          <AppImage source={item.thumbnail} width={80} height={80} placeholder={tr('无法预览')} />
          <div class="absolute top-0 right-0">
            <ImageButton
              source="assets/icons/close_small_circle.png"
              label={tr('删除')}
              class="size-32"
              imageSize={20}
              onTap={() => attachments.remove(item)}
            />
          </div>
        </div>
      ))}
      {add && (
        <ImageButton
          source="assets/icons/add_image.png"
          label={tr('添加')}
          class="size-80 shrink-0 rounded-20 bg-field"
          imageSize={16}
          onTap={add}
        />
      )}
    </div>
  )
}
