import './messageMenu.css'
import { tr } from '../../core/translations'
import { type ImMessage, RECALL_MS } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { copyText } from '../../ui/copyText'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessagePageController } from './MessagePageController'

interface Held {
  message: ImMessage
  isOwn: boolean
  page: MessagePageController
  words: string
}

/** What can be done with a message, beside it. Whoever may still take it back is not offered to delete it. */
export function showMessageActionMenu(bubble: HTMLElement, { message, isOwn, page, words }: Held) {
  const mayRecall = isOwn && message.number > 0 && Date.now() - message.time < RECALL_MS
  const place = placeBeside(bubble, words ? 122 : 64)
  return showDialog(
    'message_action_menu',
    (menu) => {
      const closeAnd = (run: () => unknown) => () => {
        menu.close()
        void run()
      }
      return (
        <div class="message-menu" style={place}>
          {words && <Item name="copy" label={tr('复制')} onTap={closeAnd(() => copyText(words))} />}
          {mayRecall ? (
            <Item name="revoke" label={tr('撤回')} onTap={closeAnd(() => page.recall(message))} />
          ) : (
            <Item name="delete" label={tr('删除')} look="text-danger" onTap={closeAnd(() => page.delete(message))} />
          )}
        </div>
      )
    },
    { barrierOpacity: 0 },
  )
}

const Item = ({ name, label, look = '', onTap }: { name: string; label: string; look?: string; onTap: () => void }) => (
  <AppButton class={`h-48 w-full justify-start! gap-8 px-16 text-16 ${look}`} onTap={onTap}>
    <AppImage source={`assets/icons/im/msg_menu_${name}.png`} width={24} height={24} />
    {label}
  </AppButton>
)

const WIDTH = 134
const GAP = 8
/** Above it stands the bar of the page. */
const BAR = 80

/** Above the bubble where there is room, otherwise below; and always on the screen. */
function placeBeside(bubble: HTMLElement, menuHeight: number) {
  const screen = bubble.closest('.layer')!.getBoundingClientRect()
  const { left, top, bottom, width } = bubble.getBoundingClientRect()
  const scale = screen.width / 375
  const [high, gap, bar] = [menuHeight, GAP, BAR].map((size) => size * scale) as [number, number, number]
  const isAbove = top - screen.top > high + bar
  const wished = (isAbove ? top - high - gap : bottom + gap) - screen.top
  return {
    left: `${left - screen.left + (width - WIDTH * scale) / 2}px`,
    top: `${Math.min(wished, screen.height - high - bar)}px`,
    width: `${WIDTH * scale}px`,
  }
}
