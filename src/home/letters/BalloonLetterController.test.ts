/*
 * Runs the letter controller without drawing its dialog, against a test cloud whose letters,
 * diamonds and clock can be read or moved. A shared start gives each test one config store and one
 * set of guides, and opens a dialog either to catch or to write. The account that signed in last
 * is the one that acts, so writer and reader take turns by signing in. An exit of null after
 * sending means that the letter did not go and the dialog stays.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { livedInId } from '../../../cloud/people/seededPeople'
import { turnForward } from '../../../cloud/residents/clock'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshSelfInfo } from '../../account/ownUser'
import { Layer } from '../../core/layers'
import { AppRequest } from '../../net/AppRequest'
import * as toasts from '../../ui/toast'
import * as membership from '../../wallet/vip/showVipBuySheet'
import { BalloonGuides } from '../guides/BalloonGuides'
import { BalloonConfigStore } from './BalloonConfigStore'
import { BalloonLetterController, type BalloonOpening } from './BalloonLetterController'

async function start() {
  const cloud = await startTestCloud()
  const config = new BalloonConfigStore()
  onTestFinished(() => config.dispose())
  const guides = new BalloonGuides(config)
  onTestFinished(() => guides.dispose())

  function open(isCaught: boolean) {
    // Its presence alone decides between reading and writing; the numbers describe a place on the
    // screen and do not matter here.
    const caught = isCaught ? { x: 0, y: 0, height: 80, opacity: 1 } : undefined
    const opening = { config, guides, image: 'balloon', caught }
    const dialog = new Layer<BalloonOpening>('letter', opening, { load: null as never, look: 'dialog' })
    const letter = new BalloonLetterController(dialog)
    void dialog.closed.then(() => letter.dispose())
    onTestFinished(() => dialog.close())
    return { dialog, letter }
  }
  /** Catches a balloon and waits for what hangs from it. */
  async function catchOne() {
    const { letter, dialog } = open(true)
    // The controller asks for a letter only 100 ms after it opens, so the answer has to be polled
    // for.
    await expect.poll(() => letter.loaded.value).not.toBeNull()
    return { letter, dialog, answer: letter.loaded.value! }
  }
  async function write(text: string) {
    const { letter, dialog } = open(false)
    letter.text.value = text
    // After a success this resolves only once the dialog has closed. After a failure it resolves
    // with the dialog open, so callers can look at what is left in it.
    await letter.send()
    return { letter, dialog }
  }
  return { ...cloud, config, open, catchOne, write }
}

test('what one sends up the other reads first and answers, and the day counts it', async () => {
  const { signIn, catchOne, write, config } = await start()
  const mei = await signIn({ nickname: '小美' })
  const { dialog: writer } = await write('今晚的月亮归你')
  await writer.closed

  await signIn({ nickname: '阿波' })
  const { letter, answer, dialog } = await catchOne()
  expect(answer.data).toMatchObject({ userId: mei.id, nickname: '小美', content: '今晚的月亮归你' })
  letter.startReply.value!()
  // Opening the reply is not enough: the action stays null until there is text other than spaces.
  expect(letter.reply.value).toBeNull()
  letter.text.value = '收到了，谢谢'
  await letter.reply.value!()
  await dialog.closed
  expect((await catchOne()).answer.data?.userId).not.toBe(mei.id)

  await signIn(mei)
  await config.refreshBalloonConfig()
  // Mei's one balloon today was free and got one reply; the 10 is the price of her next.
  expect(config.balloonConfig.value).toMatchObject({ replyNum: 1, diamondSpent: 10 })
})

test('residents answer a balloon within a minute', async () => {
  const { signIn, write, config, world } = await start()
  await signIn()
  await write('今天的云像一条没叠好的被子')
  turnForward(world, 60_000)
  await config.refreshBalloonConfig()
  expect(config.balloonConfig.value!.replyNum).toBeGreaterThan(0)
})

test('a balloon that could not go up stays with its text, and is paid once', async () => {
  const { signIn, write, world, origin, lose } = await start()
  // Of 15 diamonds the first balloon takes none and the second 10, which leaves 5, too few for the
  // third.
  const me = await signIn({ diamonds: 15 })
  await write('第一个是免费的')
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  // Three Chinese characters make 6 display units, just the least that send lets through.
  const { letter, dialog } = await write('第二个')
  expect([dialog.isClosed, letter.exit.value, letter.text.value]).toEqual([false, null, '第二个'])
  AppRequest.init({ baseURL: origin })
  const find = lose('/api/v1/balloon/create')
  // The route comes back after 200 ms, while the single call of send is still at work. Two letters
  // and 5 diamonds afterwards show that trying again neither posted nor charged twice.
  setTimeout(find, 200)
  await letter.send()
  expect(letter.exit.value).toBe('sent')
  expect(world.people.get(me.id)!.diamonds).toBe(5)
  expect(world.balloonLetters.values({ fits: ({ by }) => by === me.id })).toHaveLength(2)

  const poor = await write('第三个')
  expect(poor.letter.exit.value).toBeNull()
  expect(world.people.get(me.id)!.diamonds).toBe(5)
})

test('nobody catches letters of who has blocked them, or answers one that they were not given', async () => {
  const { signIn, write, catchOne, world } = await start()
  const mei = await signIn({ nickname: '小美' })
  await write('写给没有拉黑的人')
  const bo = await signIn()
  world.step(() => world.blocks.put([mei.id, bo.id], 1))
  const own = world.balloonLetters.entries({ fits: ({ by }) => by === mei.id })[0]![0]
  const { letter, answer } = await catchOne()
  expect(answer.data!.userId).not.toBe(mei.id)
  // Puts the id of Mei's letter into the answer that Bo did get. The reply then names a letter he
  // was never given, and the cloud refuses it.
  letter.loaded.value = answer.map((given) => given!.with({ balloonId: own }))
  letter.text.value = '偷偷回一句'
  await letter.reply.value!()
  expect(letter.exit.value).toBeNull()
})

test('once the day has no letter left, the balloon flies on, and a membership is offered without another word', async () => {
  const toast = vi.spyOn(toasts, 'showToast')
  const offer = vi.spyOn(membership, 'showVipBuySheet').mockResolvedValue(undefined)
  const { signIn, catchOne } = await start()
  await signIn({ id: livedInId + 1 })
  await refreshSelfInfo()
  const letters = new Set<number>()
  // Catches until the cloud refuses. The ids go into a set, so 15 means fifteen different letters,
  // not one given repeatedly.
  for (;;) {
    const { answer, dialog, letter } = await catchOne()
    if (answer.isSuccess) {
      letters.add(answer.data!.balloonId)
      dialog.close()
      continue
    }
    expect(letter.startReply.value).toBeNull()
    // Nothing closes this dialog from here: the controller leaves by itself once the balloon has
    // landed and the answer holds no letter.
    await dialog.closed
    break
  }
  expect(letters.size).toBe(15)
  // Without a membership the refusal leads to the offer, which gives the reason, so a toast would
  // say it twice.
  expect([toast.mock.calls, offer.mock.calls]).toEqual([[], [['获取热气球次数不够']]])
})

test.each([
  ['that it flies', '今晚的月亮归你', '热气球已升空～'],
  ['why it does not', '月'.repeat(201), '写点什么再升空吧～'],
])('who goes back while a balloon is on its way hears %s', async (_, words, told) => {
  const { signIn, hold, open } = await start()
  await signIn()
  const toast = vi.spyOn(toasts, 'showToast')
  const { letter, dialog } = open(false)
  letter.text.value = words
  const release = hold('/api/v1/balloon/create')
  const sending = letter.send()
  // The answer is still held back here, so the outcome is known only after the dialog has gone. It
  // must be told exactly once.
  dialog.close()
  await dialog.closed
  release()
  await sending
  expect(toast.mock.calls).toEqual([[told]])
  toast.mockRestore()
})
