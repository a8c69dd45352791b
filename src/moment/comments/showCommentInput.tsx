import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { cutToDisplayLength } from '../../core/textLength'
import { throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { openSheet } from '../../ui/layers/open'
import { showToast } from '../../ui/toast'

/** A Chinese character or an emoji takes two. */
const LONGEST = 300

interface Options {
  /** The name of whom it answers. */
  replyTo?: string
  /** Sends it. True closes the sheet; otherwise the text stays. */
  onSubmit: (text: string) => Promise<boolean>
}

class CommentInputController extends Controller {
  readonly text = reactive('')
  private readonly isSending = reactive(false)
  /** Null: there is nothing to send, or it is on its way. */
  readonly send = computed(() => (this.text.value.trim() && !this.isSending.value ? this.submit : null))
  readonly hint =
    this.sheet.arguments.replyTo === undefined ? tr('说点什么...') : `${tr('回复')} @${this.sheet.arguments.replyTo}: `

  constructor(private sheet: Layer<Options>) {
    super()
  }

  cut = (text: string) => {
    const kept = cutToDisplayLength(text, LONGEST)
    if (kept !== text) throttle('moments_input_overflow', 1000, () => showToast(tr('输入内容超长')))
    return kept
  }

  private submit = async () => {
    this.isSending.value = true
    const isSent = await this.sheet.arguments.onSubmit(this.text.peek().trim())
    this.isSending.value = false
    if (isSent) this.sheet.close()
  }
}

const commentInput = atHand(
  screen(
    (sheet: Layer<Options>) => new CommentInputController(sheet),
    (input) => <CommentInput input={input} />,
  ),
)

/** Asks for a comment, over whatever page is open. Settles when it has closed. */
export const showCommentInput = (options: Options) => openSheet('/comment_input_sheet', commentInput, options)

const CommentInput = ({ input }: { input: CommentInputController }) => (
  <section class="flex items-center gap-8 bg-sheet px-16 pt-8 pb-safe" onMouseDown={keepKeyboard}>
    <TextField
      class="h-40 flex-1 rounded-20 bg-field px-16 text-14 placeholder:text-muted"
      value={input.text}
      shape={input.cut}
      placeholder={input.hint}
      autoFocus
      onEnter={() => void input.send.peek()?.()}
    />
    <ImageButton
      class={`size-40 ${input.send.value ? '' : 'opacity-50'}`}
      source="assets/icons/im/msg_input_send.png"
      imageSize={32}
      label={tr('发送')}
      onTap={input.send.value}
    />
  </section>
)

// A button that takes the focus closes the keyboard, and the sheet would jump.
function keepKeyboard(event: MouseEvent) {
  if (!(event.target as Element).closest('input')) event.preventDefault()
}
