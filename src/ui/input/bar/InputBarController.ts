import { Controller } from '../../../core/Controller'
import type { Layer } from '../../../core/layers'
import { computed, effect, reactive } from '../../../core/reactive'
import { lastCharacterOf } from '../../../core/textLength'
import { textDisplayLength } from '../../../models/textDisplayLength'
import { hasSeenKeyboard, keyboardHeight, lastKeyboardHeight } from '../keyboard'
import { sayTooLong } from '../sayTooLong'
import { limitTyped, type Typed } from '../typed'

/**
 * A row to write in at the foot of a chat, a sheet or a room, and what stands below it: the keyboard or, at the same
 * height, a panel. `Panel` names those that a page adds to the emoji.
 */
export class InputBarController<Panel extends string = never> extends Controller {
  readonly text = reactive('')
  /** What the person has opened below the row. */
  readonly open = reactive<'none' | 'keyboard' | 'emoji' | Panel>('none')
  /** The panel drawn below the row. It stays for a moment while the keyboard comes up over it. */
  readonly panel = reactive<'emoji' | Panel | null>(null)
  /** The height below the row, less what the keyboard takes already: the row stands still while the two swap. */
  readonly panelHeight = computed(() => {
    const keyboard = this.keyboard.value
    if (this.panel.value) return `${Math.max(0, lastKeyboardHeight() - keyboard)}px`
    return keyboard > 0 ? '0px' : 'env(safe-area-inset-bottom)'
  })
  private readonly isSending = reactive(false)
  private sentAt = Number.NEGATIVE_INFINITY
  /** Null: there is nothing to send, or it is on its way. */
  readonly send = computed(() => (this.text.value.trim() && !this.isSending.value ? this.submit : null))
  /** The box that the text stands in. */
  field: HTMLTextAreaElement | null = null

  constructor(
    layer: Layer<any>,
    readonly options: Options,
    private keyboard = keyboardHeight,
  ) {
    super()
    this.own(effect(() => this.onKeyboard(this.keyboard.value > 0)))
    this.own(effect(() => void (layer.closePanel = this.panel.value ? this.close : null)))
  }

  /** Opens a panel or, where it is open, the keyboard again. */
  toggle = (panel: 'emoji' | Panel) => {
    if (performance.now() - this.sentAt < SECOND_TAP_MS) return
    if (this.open.peek() === panel) return this.openKeyboard()
    this.open.value = panel
    this.panel.value = panel
    this.field?.blur()
  }

  /** Where something stands in place of the text box, the keyboard opens as soon as the box is back. */
  openKeyboard = () => {
    this.open.value = 'keyboard'
    this.field?.focus()
  }

  close = () => {
    this.open.value = 'none'
    this.panel.value = null
    this.field?.blur()
  }

  onFocus = () => {
    this.latest('caret')
    this.open.value = 'keyboard'
    if (hasSeenKeyboard()) this.later(KEYBOARD_COMES_MS, this.hidePanel)
    else this.hidePanel()
  }

  /** A tap beside the box blurs it first: closing at once would move what was tapped before the tap arrives. */
  onBlur = () => {
    const isGone = this.latest('caret')
    this.later(0, () => {
      if (isGone() && this.open.peek() === 'keyboard') this.close()
    })
  }

  /** Cuts what is typed to the limit. */
  shape = (typed: Typed) => {
    const kept = limitTyped(typed, this.options.maxLength, textDisplayLength)
    if (kept.text !== typed.text) sayTooLong()
    return kept
  }

  /** Inserts at the caret. */
  insert = (text: string) =>
    this.edit((field) => field.setRangeText(text, field.selectionStart, field.selectionEnd, 'end'))

  /** Deletes what is selected, or else the character before the caret. */
  deleteBack = () =>
    this.edit((field) => {
      const { value, selectionStart: start, selectionEnd: end } = field
      const before = start === end ? lastCharacterOf(value.slice(0, start)).length : 0
      field.setRangeText('', start - before, end, 'end')
    })

  private edit(change: (field: HTMLTextAreaElement) => void) {
    if (!this.field) return
    const { field } = this
    change(field)
    if (field.selectionEnd === field.value.length) field.scrollTop = field.scrollHeight
    field.dispatchEvent(new Event('input')) // as a key does: its limit holds
  }

  private submit = async () => {
    const text = this.text.peek()
    this.isSending.value = true
    this.sentAt = performance.now()
    try {
      const isTaken = (await this.options.onSend(text.trim())) !== false
      if (isTaken && this.text.peek() === text) this.text.value = ''
    } finally {
      this.isSending.value = false
    }
  }

  private hidePanel = () => {
    if (this.open.peek() === 'keyboard') this.panel.value = null
  }

  private onKeyboard(isUp: boolean) {
    if (isUp) this.hidePanel()
    // The phone's "back" has closed it, and left the caret.
    else if (this.open.peek() === 'keyboard') this.close()
  }
}

/** A keyboard of the phone is up by then; otherwise this person types on one of their own. */
const KEYBOARD_COMES_MS = 600
/** After sending, a panel's button may take the place of "send": a quick second tap was not meant for it. */
const SECOND_TAP_MS = 400

interface Options {
  /** In display units: a Chinese character or an emoji takes two. */
  maxLength: number
  /** Gets the trimmed text. The box is emptied once this has settled, unless it gives false. */
  onSend: (text: string) => unknown
  /** What is written stands there again when the page or sheet is opened the next time. */
  isKept?: boolean
}
