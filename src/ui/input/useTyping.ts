import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'
import { noteBegun } from '../../core/layers'
import type { Reactive } from '../../core/reactive'
import type { Typed } from './typed'

interface Typing {
  value: Reactive<string>
  shape: (typed: Typed) => Typed
  autoFocus?: boolean
  /** The text can be given up: it is kept when the page closes, or is soon typed again. */
  isKept?: boolean
  /** Called at each change, with whether it was made at the end of the text. */
  onTyped?: (text: string, isAtEnd: boolean) => void
}

/** Returns the props of a text box bound to `value`. Text that an input method is still composing is not shaped yet. */
export function useTyping<Box extends HTMLInputElement | HTMLTextAreaElement>(typing: Typing) {
  const { value, shape, autoFocus, isKept, onTyped } = typing
  const box = useRef<Box>(null)
  const isComposing = useRef(false)

  useLayoutEffect(() => {
    // Someone types already: the keyboard stays, and the next key lands here.
    if (autoFocus && document.activeElement instanceof HTMLInputElement) box.current?.focus({ preventScroll: true })
  }, [autoFocus])

  useEffect(() => {
    // After the page has come to rest: a keyboard that rises meanwhile would make it jump.
    // Whoever taps into it sooner may have left it again by then.
    if (!autoFocus) return
    const field = box.current!
    const timer = setTimeout(() => field.focus(), 320)
    const stop = () => clearTimeout(timer)
    field.addEventListener('focus', stop, { once: true })
    return stop
  }, [autoFocus])

  const take = () => {
    const { value: text, selectionEnd } = box.current!
    if (!isKept) noteBegun(value)
    if (isComposing.current) return void (value.value = text)
    const shaped = shape({ text, caret: selectionEnd ?? text.length })
    if (shaped.text !== text) {
      box.current!.value = shaped.text
      box.current!.setSelectionRange(shaped.caret, shaped.caret)
    }
    value.value = shaped.text
    onTyped?.(shaped.text, shaped.caret === shaped.text.length)
  }

  return {
    ref: box,
    value: value.value,
    onInput: take,
    onCompositionStart: () => {
      isComposing.current = true
    },
    onCompositionEnd: () => {
      isComposing.current = false
      take()
    },
  }
}
