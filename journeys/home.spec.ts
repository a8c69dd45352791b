/*
 * Walks what starts from the main page: letters in balloons, matching, people to meet, the mood
 * kitchen and calls from a room. Tests that need two people open a phone for each, others sign in
 * on the given page and, where needed, let the cloud play the other side. Short messages and
 * network answers are waited for from before the step that causes them. Gestures are measured from
 * where an element stands at that moment.
 */
import { cloud, expect, test } from './journey'
import { catchBalloon, fingerOn, front, newPhone, placeOf, signIn, tapTwice, untilSaid } from './people'

test('the hint ends with the first balloon that is caught; its letter is pushed back into the sky', async ({
  page,
}) => {
  await signIn(page, { stored: { shown_balloon_guide: false } })
  await page.goto('/')
  const hint = page.getByText('点一个热气球，看看谁给你写了信')
  await hint.waitFor()
  await catchBalloon(page)
  await expect(hint).toBeHidden()
  const letter = front(page).getByRole('article')
  await expect(letter.getByRole('button', { name: '立即回复' })).toBeEnabled()
  const finger = await fingerOn(page)
  // A negative distance pulls upwards. The place is measured anew for each push, as the letter may
  // have moved since the last one.
  const push = async (pixels: number) => {
    const { x, y, width, height } = await placeOf(letter)
    await finger.pull(x + width / 2, y + height / 2, -pixels) // on the words
  }
  // 40 pixels are too few to send the letter away, 60 are enough. The two pushes hold the limit
  // between them.
  await push(40)
  await expect(letter).toBeVisible()
  await push(60)
  await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
})

test('one lets a balloon fly, another catches it and answers, and it is counted at once', async ({ browser }) => {
  const { page: mei } = await newPhone(browser, { nickname: '小美' })
  const { page: bo } = await newPhone(browser, { nickname: '阿波' })
  for (const page of [mei, bo]) await page.goto('/')
  // Nine lines of 7 characters, a line of 40 and 9 line breaks make 112 characters: within the
  // limit of the field, yet too tall for the paper. The row of W has no place to break, which
  // tests the width.
  const words = [...Array(9).fill('今晚的月亮归你'), 'W'.repeat(40)].join('\n')

  await mei.getByRole('button', { name: '写一封信' }).click()
  // Advice that there is time to read.
  await front(mei).getByRole('button', { name: '我想收到更多回复', exact: true }).click()
  await front(mei).getByRole('button', { name: '好哒，去升热气球～', exact: true }).click()
  // 201 characters are one too many for the field. The watch for the message starts before the
  // text is filled in, since a message may be gone soon.
  await Promise.all([untilSaid(mei, '输入内容超长'), front(mei).getByRole('textbox').fill('月'.repeat(201))])
  await front(mei).getByRole('textbox').fill(words)
  await Promise.all([untilSaid(mei, '热气球已升空～'), front(mei).getByRole('button', { name: '升起热气球' }).click()])

  await catchBalloon(bo)
  await expect(bo.getByRole('article')).toContainText(words)
  // Somebody new wrote it.
  await front(bo).getByRole('button', { name: '好哒，我会多多关照' }).click()
  // Longer than its paper: it fades where it goes on, and can be read to its end.
  const letter = bo.locator('.letter-words')
  // At the top the mask starts to fade 36 pixels above the lower edge, a sign that more follows.
  // Once scrolled to the end, the mask has to be opaque down to 100%.
  await expect(letter).toHaveCSS('mask-image', /100% - 36px/)
  // A difference of 0 means that nothing sticks out sideways. The second argument is what the
  // report says if it does.
  expect(await letter.evaluate((words) => words.scrollWidth - words.clientWidth), 'a long word breaks').toBe(0)
  await letter.evaluate((words) => words.scrollTo(0, words.scrollHeight))
  await expect(letter).toHaveCSS('mask-image', /\(0, 0, 0\) 100%/)
  await tapTwice(bo, front(bo).getByRole('button', { name: '立即回复' }))
  const answer = front(bo).getByRole('textbox')
  await answer.fill('收到了，谢谢')
  // Beside the paper: that only puts the keyboard away.
  await bo.locator('.balloon-letter-dark').tap({ position: { x: 20, y: 20 } })
  await expect(answer).not.toBeFocused()
  await front(bo).getByRole('button', { name: '确认回复' }).click()
  await expect(front(bo)).toHaveAttribute('data-name', /^\/main/)

  // Any count that starts with a digit from 1 to 9 will do; what matters is that it is no longer
  // zero, without a reload of this phone.
  await expect(mei.getByText(/今日已有\s*[1-9]/)).toBeVisible()
  await mei.getByRole('tab', { name: '消息' }).click()
  await expect(mei.getByText('收到了，谢谢')).toBeVisible()
})

test('fate brings three people, and a greeting leads into a chat; a number leads to its owner', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await page.getByRole('button', { name: '缘分速配' }).click()
  const greetings = front(page).getByRole('button', { name: '打招呼' })
  await expect(greetings).toHaveCount(3)
  await greetings.first().click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/chatDetails/)
  await front(page).getByRole('button', { name: '返回' }).click()
  await front(page).getByRole('button', { name: '关闭' }).click()

  await page.getByRole('tab', { name: '消息' }).click()
  await page.getByRole('button', { name: '搜索' }).click()
  await front(page).getByRole('textbox').fill('80010002')
  await front(page).getByRole('textbox').press('Enter')
  await front(page).getByText('ID 80010002').click()
  await expect(front(page).getByText('阿澈')).toBeVisible()
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('tab', { name: '消息' })).toBeVisible()
})

test('a finger on a row of photos scrolls on to more people to meet, or pulls for new ones', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  // Whoever signs up meanwhile comes first, and has no photos yet: here everybody has a row of them.
  await page.route('**/home/user/recommend*', async (route) => {
    // The request really goes to the cloud, and only the photos in its answer are replaced. Five
    // copies of the avatar give everybody a row that can itself be scrolled sideways, which is
    // what the finger has to contend with.
    const response = await route.fetch()
    const json = await response.json()
    for (const user of json.data.users) user.album_imgs = Array(5).fill(user.avatar)
    await route.fulfill({ response, json })
  })
  await page.getByRole('button', { name: '遇见心动' }).click()
  const finger = await fingerOn(page)
  const photo = front(page).getByRole('button', { name: '查看图片' }).first()
  const pull = async (distance: number) => {
    const { x, y } = await placeOf(photo)
    await finger.pull(x + 40, y + 40, distance)
    return y
  }
  await photo.waitFor()
  // Has to be set up before the pull: an answer that came earlier would be missed, and the wait
  // would run out.
  const others = page.waitForResponse('**/home/user/recommend*')
  await pull(200)
  await others
  // Until the list has sprung back its photos are still moving, and a place measured now would be
  // wrong for the next pull.
  await expect(front(page).locator('.is-pulled')).toHaveCount(0)
  // The photo's height on the screen before the finger moved. Pulled up by 100 it must rise by
  // more than 50: from 400, say, to less than 350.
  const before = await pull(-100)
  await expect.poll(async () => (await photo.boundingBox())!.y).toBeLessThan(before - 50)
})

test('the first spoken letter is a present; for the next one has to be heard oneself', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  // The handler below clicks this button away when it turns up before an action or a waiting
  // assertion, so the steps themselves need not expect it.
  const isNew = page.getByRole('button', { name: '好哒，我会多多关照' })
  // Escape, meant for a letter, may close it first.
  await page.addLocatorHandler(isNew, () => isNew.click({ timeout: 1000 }).catch(() => {}))
  /** Closes letters until a spoken one comes. Those of real people come first, and are written. */
  async function catchVoice() {
    const letter = page.locator('.layer:not(.is-leaving) .letter-read') // the one before may still be on its way out
    // Any failure inside starts the whole block again, so each round first clears away what the
    // last one may have left.
    await expect(async () => {
      // While it arrives a letter cannot be closed: this one may still stand.
      if (await letter.isVisible()) await page.keyboard.press('Escape')
      // Without this the words of the old letter could pass for those of the new one.
      await expect(page.locator('.letter-words')).toHaveCount(0, { timeout: 2000 })
      await catchBalloon(page)
      await expect(letter.getByText('上滑关闭')).toBeVisible()
      await expect(letter.locator('.letter-words')).toBeVisible()
      // count() answers at once and does not wait. The words must therefore be visible first, or a
      // spoken letter might be taken for a written one.
      const isSpoken = (await letter.locator('.voice-bar').count()) > 0
      if (!isSpoken) await page.keyboard.press('Escape')
      // For a written letter this throws, on purpose: toPass then catches the next balloon.
      expect(isSpoken).toBe(true)
    }).toPass()
  }
  await catchVoice()
  await expect(front(page).getByText('有人对你说话，听听看')).toBeVisible()
  await front(page).getByRole('button', { name: '暂停' }).click()
  await expect(front(page).getByRole('button', { name: '播放' })).toBeVisible()
  await page.keyboard.press('Escape')

  // The second spoken letter asks for a voice test first. Declined once, it keeps its notice, and
  // playing it asks again; this time the way to the test is taken.
  await catchVoice()
  await front(page).getByRole('button', { name: '取消' }).click()
  await expect(front(page).getByText('鉴定音色后，就能听到')).toBeVisible()
  await front(page).getByRole('button', { name: '播放' }).click()
  await front(page).getByRole('button', { name: '立即鉴定' }).click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/web/)
})

test('two moods are cooked into one, which finds somebody to talk to, also once a lost connection is back', async ({
  page,
  context,
}) => {
  // A low screen, where the words of the cooked mood have little room above the button.
  await page.setViewportSize({ width: 375, height: 553 })
  await signIn(page)
  await page.goto('/')
  await page.getByRole('button', { name: '表情厨房' }).click()
  const button = (name: string) => front(page).getByRole('button', { name })
  await Promise.all([untilSaid(page, '请先选择表情'), button('立即生成').click()])
  await button('😀').click()
  await button('👻').click()
  // What is cooked at once comes to lie under the second tap of a quick finger.
  await tapTwice(page, button('立即生成'))
  const below = await placeOf(button('看看谁最合拍'))
  // The lower edge of the text, read anew on each poll because the card may still be moving. It
  // must end above the top of the button: with the button at 480, at less than 480.
  const endOfWords = async () => {
    const { y, height } = (await front(page).locator('article p').boundingBox())!
    return y + height
  }
  await expect.poll(endOfWords).toBeLessThan(below.y)
  // The button is clicked once, while offline. After the connection returns nobody clicks again,
  // so the app itself has to go on to the chat.
  await context.setOffline(true)
  await button('看看谁最合拍').click()
  await expect(front(page)).toContainText('网络连接失败')
  await context.setOffline(false)
  await expect(front(page)).toHaveAttribute('data-name', /^\/chatDetails/)
  await button('返回').click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
})

test('a room calls who looks at the sky: one pushes the call away, and follows the next', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  const call = page.getByRole('alert').filter({ hasText: '接受邀请' })
  // Nothing calls while a start still greets people.
  const beCalled = () =>
    expect(async () => {
      cloud.tell('recommend', phone, 'top')
      await expect(call).toBeVisible({ timeout: 2000 })
    }).toPass()
  await beCalled()
  const { x, y } = await placeOf(call)
  // From 70 to 5 pixels below the top of the call the pointer rises 65 pixels. The steps between
  // make it a drag with several moves instead of one jump.
  await page.mouse.move(x + 100, y + 70)
  await page.mouse.down()
  await page.mouse.move(x + 100, y + 5, { steps: 5 })
  await page.mouse.up()
  await expect(call).toBeHidden()

  // The first call was pushed away, so the cloud has to send another one.
  await beCalled()
  await call.getByRole('button', { name: '接受邀请' }).click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/room/)
})
