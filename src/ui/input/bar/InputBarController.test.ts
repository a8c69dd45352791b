/*
 * Drives the input bar's controller without a browser page: a reactive number plays the keyboard's
 * height, and plain objects stand for the page and the text field. The tests set that number or
 * call the controller's handlers, then read which part is open, how high the panel is and what
 * text remains.
 */
import { expect, test } from 'vitest'
import type { Layer } from '../../../core/layers'
import { reactive } from '../../../core/reactive'
import { InputBarController } from './InputBarController'

const USUAL = 280

function open(onSend: (text: string) => unknown = () => {}) {
  const page = { closePanel: null } as unknown as Layer
  const keyboard = reactive(0)
  const bar = new InputBarController<'more'>(page, { maxLength: 20, onSend }, keyboard)
  // Focusing or blurring this field calls the controller's own handlers directly, as the real text
  // box does through its events.
  const field = { focus: bar.onFocus, blur: bar.onBlur }
  bar.field = field as unknown as HTMLTextAreaElement
  return { page, keyboard, bar }
}

test('the row stands still while the keyboard and a panel swap places, and "back" closes the panel first', () => {
  const { page, keyboard, bar } = open()
  // What stands below the row is keyboard plus panel. While they swap, the sum must stay 280:
  // first 280 + 0, then 0 + 280.
  const below = () => keyboard.value + Number.parseInt(bar.panelHeight.value, 10)
  bar.openKeyboard()
  keyboard.value = USUAL
  bar.toggle('emoji')
  const heights = [below()]
  keyboard.value = 0
  heights.push(below())
  bar.toggle('more')
  heights.push(below())
  expect(heights).toEqual([USUAL, USUAL, USUAL])
  expect(bar.open.value).toBe('more')

  // An open panel has put its closing function on the page; calling it must also take it away
  // again.
  page.closePanel!()
  expect([bar.open.value, bar.panel.value, page.closePanel]).toEqual(['none', null, null])
  bar.dispose()
})

test('a keyboard that the phone has closed leaves nothing open', () => {
  const { keyboard, bar } = open()
  bar.openKeyboard()
  keyboard.value = USUAL
  keyboard.value = 0
  expect(bar.open.value).toBe('none')
  bar.dispose()
})

test('a text goes once, and stays when it was refused or has been written on', async () => {
  const answers: ((isTaken: boolean) => void)[] = []
  const { bar } = open(() => new Promise((answer) => answers.push(answer)))
  // Sends, checks that no second sending is possible while the answer is pending, runs
  // `meanwhile`, then answers and returns the text left in the box.
  const send = async (isTaken: boolean, meanwhile = () => {}) => {
    const sent = bar.send.value!()
    expect(bar.send.value).toBeNull()
    meanwhile()
    answers.pop()!(isTaken)
    await sent
    return bar.text.value
  }
  bar.text.value = ' 你好 '
  expect(await send(false)).toBe(' 你好 ')
  // Accepted, but the text was changed before the answer came, so the new words must stay.
  expect(await send(true, () => (bar.text.value = '你好吗'))).toBe('你好吗')
  expect(await send(true)).toBe('')
  expect(bar.send.value).toBeNull()
  bar.toggle('more') // by the second tap of a quick finger
  expect(bar.open.value).toBe('none')
  bar.dispose()
})

test('a tap beside the box hits what it was meant for before anything moves; a caret that comes back moves nothing', async () => {
  const { bar } = open()
  for (const [isBack, left] of [
    [true, 'keyboard'],
    [false, 'none'],
  ] as const) {
    // The blur must not show at once: the state is still `keyboard` right after it, and only after
    // the short wait has it closed, unless the focus came back in between.
    bar.openKeyboard()
    bar.onBlur()
    expect(bar.open.value).toBe('keyboard')
    if (isBack) bar.onFocus()
    await new Promise((go) => setTimeout(go, 5))
    expect(bar.open.value).toBe(left)
  }
  bar.dispose()
})
