/*
 * Checks with several phones at once who is heard in a room. One person takes a seat, and the page
 * of another is watched: its light for that seat has the class is-talking while the voice arrives,
 * so it tells whether the way between the two works. Meanwhile connections are cut, pages are
 * left, a request fails, a recording takes the microphone, or a third phone floods the room with
 * questions.
 */
import type { Browser, WebSocketRoute } from '@playwright/test'
import { expect, test } from './journey'
import { front, linkTo, newPhone, openByLink, roomCalled, seat } from './people'

/** Somebody whose connections to the cloud can be cut for any time: all, or only that for voices. */
async function openPhone(browser: Browser, nickname: string) {
  const { page } = await newPhone(browser, { nickname })
  const connections = new Map<WebSocketRoute, 'all' | 'voices'>()
  let cut: 'all' | 'voices' | null = null
  // While cut is null no kind matches and nothing is closed. 'voices' closes the connections
  // marked so, and 'all' closes both kinds.
  const end = () => {
    for (const [connection, kind] of connections) if (cut === 'all' || cut === kind) void connection.close()
  }
  await page.routeWebSocket(/messages/, (connection) => {
    // Words from the cloud pass to the page by themselves; those from the page need the handler
    // below to be sent on.
    const cloud = connection.connectToServer()
    connections.set(connection, 'all')
    connection.onMessage((words) => {
      // A connection counts as 'all' until the page sends these words over it, so a cut of the
      // voices leaves it alone up to then.
      if (String(words).startsWith('40/audio')) connections.set(connection, 'voices')
      // Checked with every message from the page, so a connection that the app opens during a cut
      // is closed as soon as it speaks.
      end()
      cloud.send(words)
    })
  })
  await page.goto('/')
  return {
    page,
    enter: async (room: string) => {
      await openByLink(page, `room?id=${room}`)
      await seat(page, 1).waitFor()
    },
    cut(which: typeof cut) {
      // Stored before end reads it, and kept for connections still to come; null lets new ones
      // live again.
      cut = which
      end()
    },
  }
}

test('who sits is heard by everybody, whoever came, was cut off or loaded the page anew meanwhile', async ({
  browser,
}) => {
  const room = roomCalled('陪你睡着')
  const [bo, mei] = await Promise.all([openPhone(browser, '阿博'), openPhone(browser, '小梅')])
  await bo.enter(room)
  await seat(bo.page, 5).click()
  await expect(seat(bo.page, 5)).toHaveClass(/is-talking/)

  // The browser's own microphone beeps: a light is lit by the voice that arrived.
  const light = seat(mei.page, 5)
  bo.cut('voices')
  await mei.enter(room)
  // Who sits there is known without the voice, which is still cut.
  await expect(light).toHaveAccessibleName(/^5 阿博/)
  bo.cut(null)
  await expect(light).toHaveClass(/is-talking/)

  await bo.page.goto('about:blank')
  // The light must go out before the return, or the check after it could pass on the old light.
  await expect(light).not.toHaveClass(/is-talking/)
  await bo.page.goto(linkTo(`room?id=${room}`))
  await seat(bo.page, 5).waitFor()
  // Who is away for ten seconds has lost their seat, and a busy machine takes as long.
  if ((await seat(bo.page, 5).getAttribute('aria-label')) !== '5 阿博') await seat(bo.page, 5).click()
  await expect(light).toHaveClass(/is-talking/)

  mei.cut('all')
  await mei.page.waitForTimeout(11_000) // after ten seconds the others have hung up
  mei.cut(null)
  // The speaker's page was left alone all the while: it is the listener who has to connect again.
  await expect(light).toHaveClass(/is-talking/)
})

test('who sits down by mistake can leave at once, and is silent from then on, also if that fails', async ({
  browser,
}) => {
  const room = roomCalled('陪你睡着')
  const [bo, mei] = await Promise.all([openPhone(browser, '阿博'), openPhone(browser, '小梅')])
  await Promise.all([bo.enter(room), mei.enter(room)])
  const [light, leave] = [seat(mei.page, 2), front(bo.page).getByRole('button', { name: '下麦' })]
  // The match is exact because the names of empty seats, such as 2 点击上麦, contain the word too.
  await front(bo.page).getByRole('button', { name: '上麦', exact: true }).click()
  await leave.waitFor()
  await bo.page.waitForTimeout(400) // sooner it would be the second tap of a quick finger
  await leave.click()
  await expect(light).toHaveAccessibleName('2 点击上麦')

  await seat(bo.page, 2).click()
  await expect(light).toHaveClass(/is-talking/)
  // From here on the request to leave fails. The voice must stop all the same, and as the seat is
  // kept, the microphone can be opened again below.
  await bo.page.route('**/mic/down', (request) => request.abort())
  await leave.click()
  await expect(light).not.toHaveClass(/is-talking/)
  await expect(light.getByRole('img', { name: '已静音' })).toBeVisible()
  await front(bo.page).getByRole('button', { name: '打开麦克风' }).click()
  await expect(light).toHaveClass(/is-talking/)
})

test('a voice sounds in a room however long ago one tapped, and is silent while its owner records', async ({
  browser,
}) => {
  const room = roomCalled('陪你睡着')
  const [bo, mei] = await Promise.all([
    newPhone(browser, { nickname: '阿博' }),
    newPhone(browser, { nickname: '小梅' }),
  ])
  // Runs before the app's scripts, so that they get the wrapped play. The promise is handed on as
  // it is: a refusal still reaches the app, while its name is noted here.
  await mei.page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    const refusals: string[] = []
    HTMLMediaElement.prototype.play = function () {
      const playing = play.call(this)
      playing.catch(({ name }) => name === 'NotAllowedError' && refusals.push(name))
      return playing
    }
    Object.assign(globalThis, { refusals })
  })
  await mei.page.goto('/')
  await mei.page.getByRole('tab', { name: '派对' }).click()
  await front(mei.page)
    .getByRole('button', { name: /陪你睡着/ })
    .click()
  await seat(mei.page, 1).waitFor()
  await bo.page.goto(linkTo(`room?id=${room}`))
  await seat(bo.page, 5).waitFor()
  // Her browser remembers the tap for five seconds, and takes each look at her page for another one.
  await bo.page.waitForTimeout(6000)
  await seat(bo.page, 5).click()
  await expect(seat(bo.page, 5)).toHaveClass(/is-talking/)
  await bo.page.waitForTimeout(2000)
  // A string is evaluated as an expression in the page, here the global list filled above.
  expect(await mei.page.evaluate('refusals')).toEqual([])

  const light = seat(mei.page, 5)
  await expect(light).toHaveClass(/is-talking/)
  await openByLink(bo.page, 'newcomerSayhiSetting')
  await front(bo.page).getByRole('button', { name: '点击进行声音录制' }).click()
  await expect(light).not.toHaveClass(/is-talking/)
  const mark = light.getByRole('img', { name: '已静音' })
  await expect(mark).toBeVisible()
  // Matches 5s to 9s, but neither 4s nor 10s.
  await front(bo.page)
    .getByText(/^[5-9]s$/)
    .waitFor() // less would not do
  await front(bo.page).getByRole('button', { name: '点击停止录制' }).click()
  // Stopping the recording is enough to be heard again: nobody opens the microphone by hand.
  await expect(light).toHaveClass(/is-talking/)
  await expect(mark).toBeHidden()
})

test('a listener who asks for a connection a hundred times a second silences nobody', async ({ browser }) => {
  const room = roomCalled('陪你睡着')
  const [bo, foe, mei] = await Promise.all(
    ['阿博', '捣蛋鬼', '小梅'].map((nickname) => newPhone(browser, { nickname })),
  )
  await bo!.page.goto(linkTo(`room?id=${room}`))
  await seat(bo!.page, 5).click()
  await expect(seat(bo!.page, 5)).toHaveClass(/is-talking/)

  await foe!.page.addInitScript(() => {
    const { send } = WebSocket.prototype
    const state = Object.assign(globalThis, { asked: 0 })
    WebSocket.prototype.send = function (words) {
      send.call(this, words)
      // Picks a message with "signal" and no body object after it as the pattern to repeat. Once
      // asked has risen, further messages pass without starting another timer.
      if (state.asked > 0 || !/"signal"(?!.*"body":{)/.test(String(words))) return
      // $& stands for the matched text, so "call":"7" becomes "call":"1-7" and then "call":"2-7":
      // the questions of a timer differ in their call. The original send is used, so they aren't
      // examined again.
      const ask = () => send.call(this, String(words).replace('"call":"', `$&${++state.asked}-`))
      // Every 10 milliseconds makes a hundred a second, so the more than 700 awaited below take
      // some seven seconds at least.
      setInterval(ask, 10)
    }
  })
  await foe!.page.goto(linkTo(`room?id=${room}`))
  await seat(foe!.page, 5).waitFor()
  // A browser has some five hundred connections.
  await expect.poll(() => foe!.page.evaluate('asked'), { timeout: 90_000 }).toBeGreaterThan(700)

  // What is asked for so often keeps the machine busy as well.
  await mei!.page.goto(linkTo(`room?id=${room}`))
  // This listener comes while the questions go on, and needs a new connection to the same voice.
  await expect(seat(mei!.page, 5)).toHaveClass(/is-talking/, { timeout: 90_000 })
})
