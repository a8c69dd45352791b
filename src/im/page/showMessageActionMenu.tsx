import './messageMenu.css'
import { tr } from '../../core/translations'
import { type ImMessage, RECALL_MS } from '../../models/im'
import { serverNow } from '../../platform/serverClock'
import { AppButton } from '../../ui/AppButton'
import { copyText } from '../../ui/copyText'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import type { MessagePageController } from './MessagePageController'

interface Target {
  message: ImMessage
  isOwn: boolean
  page: MessagePageController
  /** '' leaves "copy" out of the menu. */
  textToCopy: string
}

/** Opens the menu of a message beside it: copy, recall or delete. */
export function showMessageActionMenu(bubble: HTMLElement, target: Target) {
  const place = placeBeside(bubble, target.textToCopy ? 122 : 64)
  return showDialog(
    'message_action_menu',
    (menu) => (
      <div class="message-menu" style={place}>
        <MessageActionMenu {...target} onDismiss={menu.close} />
      </div>
    ),
    { barrierOpacity: 0 },
  )
}

/** Only a message that has arrived can be recalled, and only for a while. */
const canRecall = ({ number, time }: ImMessage) => number > 0 && serverNow() - time < RECALL_MS

function MessageActionMenu({ message, isOwn, page, textToCopy, onDismiss }: Target & { onDismiss: () => void }) {
  const closeAnd = (run: () => unknown) => () => {
    onDismiss()
    void run()
  }
  return (
    <>
      {textToCopy && <Item name="copy" label={tr('复制')} onTap={closeAnd(() => copyText(textToCopy))} />}
      {isOwn && canRecall(message) ? (
        <Item name="revoke" label={tr('撤回')} onTap={closeAnd(() => page.recall(message))} />
      ) : (
        <Item name="delete" label={tr('删除')} look="text-danger" onTap={closeAnd(() => page.delete(message))} />
      )}
    </>
  )
}

interface ItemProps {
  name: string
  label: string
  look?: string
  onTap: () => void
}

const Item = ({ name, label, look = '', onTap }: ItemProps) => (
  <AppButton class={`h-48 w-full justify-start gap-8 px-16 text-16 ${look}`} onTap={onTap}>
    <AppImage source={`assets/icons/im/msg_menu_${name}.png`} width={24} height={24} />
    {label}
  </AppButton>
)

const WIDTH = 134
const GAP = 8
/** Height of the navigation bar: the menu must not cover it. */
const NAV_BAR = 80

/** Above the bubble if the menu fits there, otherwise below; and never beyond the screen. */
function placeBeside(bubble: HTMLElement, menuHeight: number) {
  const screen = bubble.closest('.layer')!.getBoundingClientRect()
  const { left, top, bottom, width } = bubble.getBoundingClientRect()
  const scale = screen.width / 375
  const [high, gap, bar] = [menuHeight, GAP, NAV_BAR].map((size) => size * scale) as [number, number, number]
  const isAbove = top - screen.top > high + bar
  const wanted = (isAbove ? top - high - gap : bottom + gap) - screen.top
  return {
    left: `${left - screen.left + (width - WIDTH * scale) / 2}px`,
    top: `${Math.min(wanted, screen.height - high - bar)}px`,
    width: `${WIDTH * scale}px`,
  }
}
