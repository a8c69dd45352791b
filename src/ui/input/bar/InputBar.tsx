import type { ComponentChildren, VNode } from 'preact'
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { preloadPictures } from '../../../core/assets'
import { effect } from '../../../core/reactive'
import { type Load, preloadScreen, Slot } from '../../../core/Slot'
import { tr } from '../../../core/translations'
import { ImageButton } from '../../AppButton'
import { SlotView } from '../../layers/SlotView'
import { keepKeyboardOpen } from '../keyboard'
import { useAutoHeight } from '../useAutoHeight'
import { useTyping } from '../useTyping'
import type { InputBarController } from './InputBarController'

/** The row to write in, and what stands below it. */
export const InputBar = <Panel extends string = never>({
  bar,
  hint,
  before,
  instead,
  after = <SendButton bar={bar} />,
  panels,
  autoFocus,
  class: look = '',
}: Props<Panel>) => (
  <div class={look} onMouseDown={keepKeyboardOpen}>
    <div class="flex items-end gap-8 px-12 py-8">
      <div class="flex min-w-0 flex-1 items-end rounded-20 bg-white/10">
        {before}
        {instead || (
          <>
            <TextBox bar={bar} hint={hint} autoFocus={autoFocus} />
            <EmojiButton bar={bar} />
          </>
        )}
      </div>
      {after}
    </div>
    <PanelPlace bar={bar} panels={panels} />
  </div>
)

const SEND = 'assets/icons/im/msg_input_send.png'
const KEYBOARD = 'assets/icons/im/msg_input_keyboard.png'

const emojiPanel: Load<InputBarController<any>> = () => import('./EmojiPanel')

interface Props<Panel extends string> {
  bar: InputBarController<Panel>
  hint: string
  /** Stands in the box before the text. */
  before?: ComponentChildren
  /** Takes the place of the text and its emoji: a button to speak. */
  instead?: ComponentChildren
  /** Stands beside the box in place of "send"; null for nothing. */
  after?: ComponentChildren
  /** Those that the page adds to the emoji. */
  panels?: { [panel in Panel]: () => VNode }
  autoFocus?: boolean
  class?: string
}

interface BoxProps {
  bar: InputBarController<any>
  hint: string
  autoFocus?: boolean
}

/** Grows with its text, up to five lines. */
function TextBox({ bar, hint, autoFocus }: BoxProps) {
  const { isKept } = bar.options
  const typing = useTyping<HTMLTextAreaElement>({ value: bar.text, shape: bar.shape, autoFocus, isKept })
  const { ref } = typing
  useLayoutEffect(() => {
    bar.field = ref.current
    if (bar.open.peek() === 'keyboard') bar.openKeyboard()
    return () => {
      bar.field = null
    }
  }, [bar, ref])
  useAutoHeight(ref, typing.value)
  // The first letter typed needs them, maybe on a line that is silent by then.
  useEffect(() => preloadPictures(SEND, KEYBOARD), [])
  return (
    <textarea
      {...typing}
      rows={1}
      class="scroll-area field-sizing-content max-h-120 min-h-40 min-w-0 flex-1 resize-none border-transparent border-y-10 text-14 leading-20 first:pl-16 outline-none placeholder:text-muted"
      placeholder={hint}
      aria-label={hint}
      enterkeyhint="send"
      onFocus={() => {
        preloadScreen(emojiPanel)
        bar.onFocus()
      }}
      onBlur={bar.onBlur}
      onKeyDown={(event) => {
        if (event.key !== 'Enter' || event.isComposing || event.shiftKey) return
        event.preventDefault()
        void bar.send.peek()?.()
      }}
    />
  )
}

const EmojiButton = ({ bar }: { bar: InputBarController<any> }) => (
  <ImageButton
    source={bar.open.value === 'emoji' ? KEYBOARD : 'assets/icons/im/msg_input_expression.png'}
    label={bar.open.value === 'emoji' ? tr('键盘') : tr('表情')}
    onTap={() => bar.toggle('emoji')}
  />
)

export const SendButton = ({ bar }: { bar: InputBarController<any> }) => (
  <ImageButton
    class={bar.send.value ? 'size-40' : 'size-40 opacity-50'}
    source={SEND}
    imageSize={32}
    label={tr('发送')}
    onTap={bar.send.value}
    takesOneTap
  />
)

/** As high as the keyboard that it swaps places with. A panel that was opened once is kept. */
function PanelPlace<Panel extends string>({ bar, panels }: Pick<Props<Panel>, 'bar' | 'panels'>) {
  const seen = useRef(new Set<'emoji' | Panel>()).current
  const shown = bar.panel.value
  if (shown) seen.add(shown)
  const place = useRef<HTMLDivElement>(null)
  // At once, and not with the next drawing: see `watchKeyboard`.
  useLayoutEffect(() => effect(() => void (place.current!.style.height = bar.panelHeight.value)), [bar])
  return (
    <div ref={place} class="input-panels overflow-hidden">
      {[...seen].map((panel) => (
        <div key={panel} class={panel === shown ? 'size-full' : 'hidden'}>
          {panel === 'emoji' ? <EmojiPlace bar={bar} /> : panels![panel]()}
        </div>
      ))}
    </div>
  )
}

/** Its code is loaded when the text box first has the focus. */
function EmojiPlace({ bar }: { bar: InputBarController<any> }) {
  const slot = useMemo(() => new Slot(emojiPanel, bar), [bar])
  useEffect(() => () => slot.dispose(), [slot])
  return <SlotView slot={slot} />
}
