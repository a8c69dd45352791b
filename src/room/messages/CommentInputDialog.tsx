/*
 * Lets the person write a comment in a dialog, with the public screen above the field. Unsent text
 * moves between the field and `messages.draft`: it is taken out on opening and put back on
 * closing. Sending goes through `sendComment`, which returns a refused text to the same draft.
 */
import type { Layer } from '../../core/layers'
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { InputBar } from '../../ui/input/bar/InputBar'
import { InputBarController } from '../../ui/input/bar/InputBarController'
import { openDialog } from '../../ui/layers/open'
import { TapToClose } from '../../ui/TapToClose'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { RoomPublicScreen } from './RoomPublicScreen'

const MAX_LENGTH = 200

class CommentInput extends RoomSheetController {
  /**
   * Field initialisers run right after `super` returns, so `sheet` is set here and `bar` is ready
   * for the rest of the constructor.
   */
  readonly bar = this.own(
    new InputBarController(this.sheet, { maxLength: MAX_LENGTH, onSend: (text) => this.submit(text), isKept: true }),
  )

  constructor(sheet: Layer<{ room: RoomController }>) {
    super(sheet)
    const { messages } = this.room
    this.bar.text.value = messages.draft.peek()
    // The draft is emptied once the field has taken it. Otherwise the cleanup below would append
    // the text to its own copy, and "hi" would come back as "hi" twice.
    messages.draft.value = ''
    this.own(() => messages.addToDraft(this.bar.text.peek()))
  }

  /** Closes without waiting: a comment that was not sent stands in the field the next time. */
  private submit(text: string) {
    // Has to come before the sheet closes: the cleanup then adds an empty text, which `addToDraft`
    // drops. A field still filled would leave the sent comment in the draft.
    this.bar.text.value = ''
    void this.room.messages.sendComment(text)
    this.sheet.close()
  }
}

const commentInput = atHand(
  screen(
    (dialog: CommentInput['sheet']) => new CommentInput(dialog),
    (input) => <CommentInputDialog input={input} />,
  ),
)

/** Opens the field for a comment, with the public screen above it. */
export const showCommentInputDialog = (room: RoomController) =>
  openDialog('message_input_dialog', commentInput, { room }, { barrierOpacity: 0.5 })

const CommentInputDialog = ({ input: { room, bar, sheet } }: { input: CommentInput }) => (
  <div class="absolute inset-0 flex flex-col blur-behind-10">
    <h2 class="sr-only">{tr('输入聊天内容')}</h2>
    <TapToClose class="flex min-h-0 flex-1 flex-col pt-safe pr-76 pl-16" onClose={() => sheet.close()}>
      <RoomPublicScreen room={room} class="*:first:mt-auto" />
    </TapToClose>
    <InputBar bar={bar} class="bg-page" hint={tr('输入聊天内容')} autoFocus />
  </div>
)
