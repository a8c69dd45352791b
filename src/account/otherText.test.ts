/*
 * Checks which text `fetchOtherText` settles on when a draw repeats the one already there, with
 * `AppRequest.get` answering from a fixed list.
 */
import { expect, test, vi } from 'vitest'
import { RandomTextScene } from '../models/randomText'
import { ApiResponse } from '../net/ApiResponse'
import { AppRequest } from '../net/AppRequest'
import { fetchOtherText } from './accountApi'

test('a text that stands there already is drawn again, but not for ever', async () => {
  const drawn = ['月亮', '月亮', '橘子']
  const get = vi.spyOn(AppRequest, 'get').mockImplementation(async () => ApiResponse.success(drawn.shift() ?? '海'))
  expect((await fetchOtherText('月亮', RandomTextScene.balloon)).data).toBe('橘子')
  // The list is used up, so each draw gives '海', and the repeated text is accepted.
  expect((await fetchOtherText('海', RandomTextScene.balloon)).data).toBe('海')
  get.mockRestore()
})
