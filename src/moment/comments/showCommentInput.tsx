import type { Layer } from '../../core/layers'
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { InputBar } from '../../ui/input/bar/InputBar'
import { InputBarController } from '../../ui/input/bar/InputBarController'
import { openSheet } from '../../ui/layers/open'

/** Asks for a comment, over whatever page is open. Resolves when it has closed. */
export const showCommentInput = (options: Options) => openSheet('/comment_input_sheet', commentInput, options)

/** A Chinese character or an emoji takes two. */
const MAX_LENGTH = 300

interface Options {
  /** The name of whom it answers. */
  replyTo?: string
  /** Sends it. True closes the sheet; otherwise the text stays. */
  onSubmit: (text: string, sheet: Layer<any>) => Promise<boolean>
}

const openBar = (sheet: Layer<Options>) =>
  new InputBarController(sheet, {
    maxLength: MAX_LENGTH,
    async onSend(text) {
      const isSent = await sheet.arguments.onSubmit(text, sheet)
      if (isSent) sheet.close()
      return isSent
    },
  })

const commentInput = atHand(
  screen(
    (sheet: Layer<Options>) => Object.assign(openBar(sheet), { replyTo: sheet.arguments.replyTo }),
    (bar) => {
      const hint = bar.replyTo === undefined ? tr('说点什么...') : `${tr('回复 ')}@${bar.replyTo}: `
      return (
        <>
          <h2 class="sr-only">{hint}</h2>
          <InputBar bar={bar} class="bg-sheet" hint={hint} autoFocus />
        </>
      )
    },
  ),
)
