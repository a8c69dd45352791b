/*
 * Drives the controller without drawing anything: a plain object plays the sheet and records what
 * it is closed with. Answers are held back or given out of order, to show what counts while a
 * check or a roll is still pending.
 */
import { expect, test } from 'vitest'
import type { Layer } from '../../core/layers'
import { textDisplayLength } from '../../models/textDisplayLength'
import { limitTyped } from '../input/typed'
import { InputSheetController, type InputSheetOptions } from './InputSheetController'

function open(options: Partial<InputSheetOptions>) {
  const closedWith: (string | undefined)[] = []
  const sheet = {
    arguments: { title: '昵称', maxLength: 4, ...options },
    close: (text?: string) => closedWith.push(text),
  }
  return { input: new InputSheetController(sheet as unknown as Layer<InputSheetOptions, string>), closedWith }
}

test('only a text that fits and was accepted closes the sheet', async () => {
  const asked: string[] = []
  // `push` returns the new length: the first question gets false, the second true.
  const confirmCheck = async (text: string) => asked.push(text) > 1
  const { input, closedWith } = open({ initialText: '一二三', confirmCheck })
  // Three characters take 6 units of 4, so the check ends before it asks.
  await input.confirm.value!()
  expect(asked).toEqual([])

  input.text.value = '一二'
  await input.confirm.value!()
  expect(closedWith).toEqual([])

  const answer = input.confirm.value!()
  expect(input.confirm.value, 'a second tap asks nothing while the first is being answered').toBeNull()
  await answer
  expect(closedWith).toEqual(['一二'])
  input.dispose()
})

test('a text that was longer before there was a limit keeps its end', () => {
  const { input } = open({ initialText: '一二三四' })
  // The limit rises to the initial 8 units. `四` behind the caret takes 2, which leaves 6 for
  // `一二三`: the new character goes.
  expect(limitTyped({ text: '一二三新四', caret: 4 }, input.limit, textDisplayLength).text).toBe('一二三四')
  input.dispose()
})

test('of two rolls of the dice the later one counts, whenever it is answered', async () => {
  const answers: ((text: string) => void)[] = []
  const { input } = open({ randomText: () => new Promise((answer) => answers.push(answer)) })
  const rolls = [input.roll!(), input.roll!()]
  answers[1]!('后')
  // The second roll has made the first stale, so this late answer is dropped.
  answers[0]!('先')
  await Promise.all(rolls)
  expect(input.text.value).toBe('后')
  input.dispose()
})
