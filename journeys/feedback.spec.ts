/*
 * Checks the report form: one journey sends pictures over a connection that is cut and restored,
 * then reads what reached the cloud; the other composes text through the DevTools protocol at the
 * limit of the box.
 */
import { cloud, expect, test } from './journey'
import { choosePictures, front, linkTo, signIn, untilSaid } from './people'

test('a report with two screenshots outlives a cut connection, and arrives whole', async ({ page, context }) => {
  await signIn(page)
  await page.goto('/')
  const screens = [await page.screenshot(), await page.getByRole('tablist').screenshot()]
  await page.goto(linkTo('report?type=1&id=10005'))
  await page.getByRole('radio', { name: '恶意诈骗' }).click()
  await choosePictures(page, page.getByRole('button', { name: '添加' }), ...screens)
  await expect(page.getByRole('button', { name: '删除' })).toHaveCount(2)
  const words = `说我中奖了，先交手续费 ${Date.now()}`
  await page.getByRole('textbox').fill(words)

  await context.setOffline(true)
  const submit = page.getByRole('button', { name: '提交举报' })
  // The wait is started before the click, so that a brief message is not missed.
  await Promise.all([untilSaid(page, '上传失败'), submit.click()])
  await context.setOffline(false)
  await Promise.all([untilSaid(page, '举报成功'), submit.click()])

  // The time in the words tells this report from those of other runs. Exactly one line means that
  // the failed try left none behind.
  const reports = cloud
    .tell('feedback')
    .split('\n')
    .filter((line) => line.includes(words))
  expect(reports).toHaveLength(1)
  const { type, sceneType, sceneId, picList } = JSON.parse(reports[0]!)
  expect([type, sceneType, sceneId, picList.length]).toEqual([5, 1, 10005, 2])
  for (const picture of picList) {
    expect((await page.request.get(picture.replace('cloud:', ''))).headers()['content-type']).toBe('image/jpeg')
  }
})

test('a text box holds what fits, also while an input method composes', async ({ page, context }) => {
  await signIn(page)
  await page.goto(linkTo('report?type=4&id=1'))
  const box = front(page).getByRole('textbox')
  // Leaves room for two of 200. The nine letters being composed may exceed that; of the three
  // characters then committed, two stay.
  await box.fill('字'.repeat(198))
  const keyboard = await context.newCDPSession(page)
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await compose('ni')
  await compose('ni hao ma')
  await expect(box).toHaveValue(/字ni hao ma$/)
  await keyboard.send('Input.insertText', { text: '你好吗' })
  await expect(box).toHaveValue(/^字{198}你好$/)
  await expect(front(page)).toContainText('200/200')
})
