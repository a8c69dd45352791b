/*
 * Checks how levels get their look from bands, and how the service loads them by itself when a
 * badge asks. The first test works on plain models, while the others start a test cloud and let
 * lookups set off the requests.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { LevelsModel } from '../models/level'
import { AppRequest } from '../net/AppRequest'
import { LevelConfigService, withLooks } from './LevelConfigService'

test('a band gives its levels their look, the first band that fits', () => {
  const look = { title_img: '', text_color: '', border_color: '' }
  const levels = withLooks(
    LevelsModel.fromJson({
      levels: [1, 10, 11, 20].map((level) => ({ level, medal_img: 'own', text_color: '#111111' })),
      level_config: [
        { ...look, min_level: 1, max_level: 10, medal_img: 'low' },
        { ...look, min_level: 10, max_level: 19, medal_img: 'middle' },
      ],
    }),
  )
  // Level 10 lies in both bands and takes the first. A band's empty colour replaces the level's
  // own too, hence the trailing spaces; 20 lies in no band and keeps both.
  expect(levels.map((info) => `${info.level} ${info.medalImg} ${info.textColor}`)).toEqual([
    '1 low ',
    '10 low ',
    '11 middle ',
    '20 own #111111',
  ])
})

test('a badge that comes before the levels asks for them, and a level beyond them keeps its number', async () => {
  await startTestCloud()
  const service = new LevelConfigService()
  expect(service.findLevelInfo(23)).toBeNull()
  await expect.poll(() => service.findLevelInfo(23)?.medalImg).toMatch(/^http/)
  expect(service.findLevelInfo(23)?.level).toBe(23)
  expect(service.findLevelInfo(5000)).toEqual(service.findLevelInfo(99)!.with({ level: 5000 }))
})

test('badges give up after five attempts, one at a time', async () => {
  await startTestCloud()
  AppRequest.init({ baseURL: 'http://localhost:9' })
  const get = vi.spyOn(AppRequest, 'get')
  const service = new LevelConfigService()
  // Eight draws with two lookups each could make 16 requests. Waiting for the latest one and then
  // a timer turn lets each failure settle before the next draw.
  for (let draw = 0; draw < 8; draw++) {
    service.findLevelInfo(1)
    service.findLevelInfo(2)
    await get.mock.results.at(-1)!.value
    await new Promise((soon) => setTimeout(soon))
  }
  expect(get).toHaveBeenCalledTimes(5)
  get.mockRestore()
})
