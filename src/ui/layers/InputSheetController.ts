import type { VNode } from 'preact'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { textDisplayLength } from '../../models/textDisplayLength'
import { showToast } from '../toast'

/** The state of `showInputSheet`, a sheet that asks for one text. */
export class InputSheetController extends Controller {
  readonly options = this.sheet.arguments
  readonly text = reactive(this.options.initialText ?? '')
  /** In display units. A longer initial text is not cut: only the person shortens it. */
  readonly limit = Math.max(this.options.maxLength, textDisplayLength(this.text.peek()))
  private readonly isChecking = reactive(false)
  /** Null: nothing can be confirmed, or not now. */
  readonly confirm = computed(() => (this.options.confirmCheck && !this.isChecking.value ? this.check : null))
  readonly roll = this.options.randomText ? () => this.fill(this.options.randomText!) : null

  constructor(private sheet: Layer<InputSheetOptions, string>) {
    super()
  }

  cancel = () => this.sheet.close()

  private check = async () => {
    const text = this.text.peek()
    if (textDisplayLength(text) > this.options.maxLength) return showToast(tr('长度超过限制啦～'))
    this.isChecking.value = true
    try {
      if (await this.options.confirmCheck!(text, this.sheet)) this.sheet.close(text)
    } finally {
      this.isChecking.value = false
    }
  }

  private async fill(randomText: NonNullable<InputSheetOptions['randomText']>) {
    const fresh = this.latest('roll')
    const text = await randomText(this.text.peek())
    if (text && fresh()) this.text.value = text
  }
}

type View = (input: InputSheetController) => VNode | null

export interface InputSheetOptions {
  title: string
  /** In display units: a Chinese character or an emoji takes two. */
  maxLength: number
  multiline?: boolean
  hint?: string
  initialText?: string
  /** Asked when the person confirms: true closes the sheet. Without it nothing can be confirmed. */
  confirmCheck?: (text: string, sheet: Layer<any>) => boolean | Promise<boolean>
  /** With it the sheet has a dice, which puts this text into the box; without a text the box stays as it is. */
  randomText?: (now: string) => Promise<string | null | undefined>
  /** Stands under the box. */
  extraView?: View
  /** Takes the place of the handle, the title and the two buttons. */
  headerView?: View
  cancelView?: View
  confirmView?: View
  backgroundColor?: string
  /** Lies under everything else in the sheet. */
  backgroundLayer?: VNode
  /** What is written has nothing to do with the page below: it stays when that closes, as a room that ends. */
  outlivesPage?: boolean
}
