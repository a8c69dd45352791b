/*
 * Runs everything that costs, gives or sends against a test cloud whose answers go astray, and
 * checks that each change still happens once and is paid once. `changes` says how to ask for each
 * one and how to count it in the cloud's world. `start` prepares a world in which all of them can
 * succeed, and wraps the cloud's `fetch` so that a test can replace answers after the work is
 * done. The tests then ask again, restart the client or wait for late answers, and compare
 * `done()` with `once`. One group uses a server that doesn't recognise a repeated request.
 */
import { expect, test } from 'vitest'
import { giftById, goldApple } from '../../cloud/gifts/giftCatalogue'
import { putIntoBackpack } from '../../cloud/gifts/giveGift'
import { setIntimacy } from '../../cloud/intimacy/addIntimacy'
import { ask } from '../../cloud/intimacy/asking'
import { bondsOf } from '../../cloud/intimacy/bonds'
import { addRing, countRings } from '../../cloud/intimacy/rings'
import { changeTree, treeOf } from '../../cloud/luckyTree/trees'
import { residentIds } from '../../cloud/people/seededPeople'
import { liveRoom } from '../../cloud/rooms/liveRoom'
import { dayOf } from '../../cloud/time'
import type { World } from '../../cloud/World'
import { startTestCloud } from '../../testing/startTestCloud'
import { postReport } from '../account/feedback/feedbackApi'
import { postGrade } from '../account/rating/rateApp'
import { OneShot } from '../core/OneShot'
import { serverState } from '../core/reachability'
import { givePrivateGift, giveRoomGift } from '../gift/giftApi'
import { createWishTask } from '../gift/wish/wishApi'
import { mergeEmojiKitchen } from '../home/kitchen/kitchenApi'
import { fetchRecommendBalloon, postBalloonCreate, postBalloonReply } from '../home/letters/balloonApi'
import { fetchFateMatches } from '../home/meet/meetApi'
import { breakLuckyBox, buyFertilizer, buyLuckyStoreItem, drawFertilizer } from '../mission/luckyTree/luckyTreeApi'
import { checkIn, receiveTaskReward } from '../mission/missionApi'
import { GiftInfoModel } from '../models/gift'
import { createComment, createMoment } from '../moment/momentApi'
import { buyRelationSeat, sendInvitation } from '../relation/apply/applyApi'
import { acceptRelationInvite } from '../relation/letters/lettersApi'
import { followUser } from '../relation/relationApi'
import { buyDressupItem } from '../wallet/dressUp/shopApi'
import { createPaymentOrder } from '../wallet/payment/paymentApi'
import { refreshDiamondBalance } from '../wallet/refreshDiamondBalance'
import type { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'
import { onLateAnswer } from './lateAnswers'

/**
 * Three different people, so that the gift and the follow, the question sent and the question
 * answered each concern another pair.
 */
const [stranger, friend, admirer] = [residentIds[6]!, residentIds[13]!, residentIds[15]!]
/**
 * `BEAR` is the id of a ring; the gift `bear` below has an id of its own, 4.
 */
const [SISTERS, BEAR] = [2, 3]
const rose = GiftInfoModel.of({ id: 2 })
const bear = giftById(4)!
const [FRAME_FOR_A_WEEK, SMALL_PACKAGE] = [10_010, 200]
const [PHONE_TASK, CRYSTALS, BEAR_IN_CRYSTALS] = [3, 6, 3]

/** What the person finds in the world of each test. */
let found = { room: 0, owner: 0, moment: 0, letter: 0, question: 0 }

/**
 * `count` must give exactly 1 after one arrival and more after a second, so a new entry needs
 * enough stock in `start` for a repeat to show.
 */
interface Change {
  ask: () => Promise<ApiResponse<unknown>>
  /** How often it has arrived. */
  count: (world: World, me: number) => number
  /** In diamonds. */
  price?: number
  /** How it is called when its answer comes late. What only who waits has any use of is not told. */
  told?: string
}

/** Whatever costs, gives or sends. */
const changes: Record<string, Change> = {
  'a gift': {
    ask: () => givePrivateGift(stranger, rose, 1),
    // Both gifts land in the same records. The number of roses tells them apart: one here, two in
    // the room.
    count: (world, me) => world.sentGifts.values({ under: [me] }).filter(({ count }) => count === 1).length,
    price: 5,
    told: '送礼物',
  },
  'a gift in a room': {
    ask: () => giveRoomGift(found.room, [found.owner], rose, 2),
    count: (world, me) => world.sentGifts.values({ under: [me] }).filter(({ count }) => count === 2).length,
    price: 10,
    told: '送礼物',
  },
  'a draw at the tree': {
    ask: () => drawFertilizer(1, false, 0, 0),
    count: (world, me) => world.treeDraws.count({ under: [me] }),
    told: '给树施肥',
  },
  'water for ten draws': {
    ask: () => buyFertilizer(10, 0),
    // The draw above may use up a pack before or after this purchase. Either way 1 + 10 - 1 = 10
    // packs are left and one draw is recorded: (10 - 1 + 1) / 10 = 1.
    count: (world, me) => (treeOf(world, me).packs - 1 + world.treeDraws.count({ under: [me] })) / 10,
    price: 200,
    told: '买水滴',
  },
  'a box': {
    ask: () => breakLuckyBox(goldApple.id, 1, 0),
    count: (world, me) => 5 - (world.backpacks.get([me, goldApple.id]) ?? 0),
    told: '开宝箱',
  },
  'a bear for crystals': {
    ask: () => buyLuckyStoreItem(bear.id, 0),
    // One bear leaves 3 of the 6 crystals: (6 - 3) / 3 = 1. A second would still be affordable,
    // and would give 2.
    count: (world, me) => (CRYSTALS - treeOf(world, me).crystals) / BEAR_IN_CRYSTALS,
    told: '换礼物',
  },
  'a seat for a relation': {
    ask: buyRelationSeat,
    count: (world, me) => world.boughtSeats.get(me) ?? 0,
    price: 520,
    told: '解锁关系位',
  },
  'a ring with a question': {
    ask: () => sendInvitation({ userId: friend, typeId: SISTERS, propId: BEAR, content: '好吗' }),
    count: (world, me) => 3 - countRings(world, me, BEAR),
    told: '关系申请',
  },
  'a yes to a question': {
    ask: () => acceptRelationInvite(found.question),
    // The question was put as `[admirer, me.id]`, so the bond that comes of it has the admirer
    // first.
    count: (world, me) => bondsOf(world, me).filter(({ pair }) => pair[0] === admirer).length,
    told: '回复关系申请',
  },
  'a frame': {
    ask: () => buyDressupItem(FRAME_FOR_A_WEEK),
    count: (world, me) => world.ledger.values({ under: [me] }).filter(({ reason }) => reason === 'shop').length,
    price: 60,
    told: '买装扮',
  },
  'a balloon': {
    ask: () => postBalloonCreate('今天的云像一条被子'),
    count: (world, me) => world.balloonLetters.values().filter(({ by }) => by === me).length,
    told: '写热气球',
  },
  'an answer to a balloon': {
    ask: () => postBalloonReply(found.letter, '我也看见了那朵云'),
    count: (world, me) => world.balloonDays.get([me, dayOf()])?.answered ?? 0,
    told: '回复热气球',
  },
  'a dish': {
    ask: () => mergeEmojiKitchen('😀', '😍'),
    count: (world, me) => world.dishes.values().filter(({ by }) => by === me).length,
    told: '做表情',
  },
  'the daily diamonds': {
    ask: checkIn,
    // The first day makes a streak of 1. A negative price is what the person receives.
    count: (world, me) => world.checkIns.get(me)?.streak ?? 0,
    price: -5,
    told: '签到领钻石',
  },
  'the diamonds for a task': {
    ask: () => receiveTaskReward(PHONE_TASK),
    count: (world, me) => world.paidTasks.count({ under: [me] }),
    price: -20,
    told: '领奖励',
  },
  'five stars': {
    ask: () => postGrade(5),
    count: (world) => world.feedback.values().filter(({ kind }) => kind === 'grade').length,
    price: -20,
    told: '打分',
  },
  'a report': {
    ask: () => postReport({ type: 3, id: 1, reason: 1, content: '广告', pictures: [] }),
    count: (world) => world.feedback.values().filter(({ kind }) => kind === 'report').length,
    told: '举报TA',
  },
  'a moment': {
    ask: () => createMoment('江边的风', []),
    count: (world, me) => world.momentsOf.count({ under: [me] }),
    told: '发动态',
  },
  'a comment': {
    ask: () => createComment({ momentId: found.moment }, '替我跟风说声好'),
    count: (world, me) => world.commentsADay.get([me, dayOf()]) ?? 0,
    told: '发评论',
  },
  'a wish': {
    ask: () => createWishTask(rose.id, 10, 1),
    count: (world, me) => world.wishes.count({ under: [me] }),
    told: '许愿',
  },
  'a follow': {
    ask: () => followUser(stranger, true),
    count: (world, me) => world.follows.count({ under: [me] }),
    told: '关注TA',
  },
  'an order': {
    ask: () => createPaymentOrder(SMALL_PACKAGE),
    // Without `told`, as with the two below: a late answer is not announced, and the first try
    // ends as "timeout" instead of "unclear".
    count: (world, me) => world.orders.values().filter(({ person }) => person === me).length,
  },
  'a match by fate': {
    ask: fetchFateMatches,
    count: (world, me) => world.fateDraws.get([me, dayOf()]) ?? 0,
  },
  'a letter from the sky': {
    ask: fetchRecommendBalloon,
    count: (world, me) => world.balloonDays.get([me, dayOf()])?.picked ?? 0,
  },
}
const all = Object.entries(changes)
/**
 * 5 + 10 + 200 + 520 + 60 paid, less 5 + 20 + 20 received, makes 750.
 */
const cost = all.reduce((sum, [, { price = 0 }]) => sum + price, 0)

async function start(options?: { knowsRepeats: boolean }) {
  const cloud = await startTestCloud(options)
  const { world, site, origin } = cloud
  const me = await cloud.signIn({ diamonds: 10_000 })
  world.step(() => {
    // One pack lets the draw succeed even if it arrives before the water is bought.
    changeTree(world, me.id, { packs: 1, crystals: CRYSTALS })
    putIntoBackpack(world, me.id, goldApple.id, 5)
    setIntimacy(world, me.id, friend, 600)
    setIntimacy(world, admirer, me.id, 600)
    addRing(world, admirer, BEAR)
    const [room, { ownerId: owner }] = world.rooms.entries()[0]!
    found = {
      room,
      owner,
      moment: world.moments.keys()[0]!,
      letter: world.balloonLetters.keys()[0]!,
      question: ask(world, [admirer, me.id], SISTERS, BEAR, '好吗'),
    }
    world.balloonReaders.put([me.id, found.letter], true)
    liveRoom(world, room).inside.add(me.id)
    // Fills up to three, whatever is there already, because the count of the ring subtracts from
    // 3.
    for (let rings = countRings(world, me.id, BEAR); rings < 3; rings++) addRing(world, me.id, BEAR)
  })
  const told: string[] = []
  // Failures and null are left out, so `told` holds only changes that are known to have succeeded.
  onLateAnswer(({ what }, answer) => answer?.isSuccess && told.push(what))

  /** What comes instead of the cloud's answers; null: they arrive. */
  let trouble: ((answer: Response) => Response | Promise<Response>) | null = null
  const serve = site.fetch
  site.fetch = async (request, ...rest) => {
    // The cloud does its work before the trouble sets in: the change has happened, and only the
    // answer is lost. `trouble` is read after the wait, so ending it also frees requests that are
    // already on their way.
    const answer = await serve(request, ...rest)
    return trouble?.(answer) ?? answer
  }
  /** As after a start: nothing is left in memory. */
  const restart = () => AppRequest.init({ baseURL: origin, timeout: 1000 })
  restart()
  // The test before has left its server silent, and what is asked then never leaves the device.
  serverState.value = 'here'
  return {
    told,
    restart,
    user: cloud.user,
    lose: cloud.lose,
    balance: () => world.people.get(me.id)!.diamonds,
    /** Gives the function that ends it. */
    setTrouble(next: typeof trouble) {
      trouble = next
      return () => void (trouble = null)
    },
    // All start together, and the answers keep the order of `all`, on which the tests rely when
    // they match them by position.
    askAll: () => Promise.all(all.map(([, { ask }]) => ask())),
    /** How often each has arrived, and what was paid for all. */
    done: () => ({
      ...Object.fromEntries(all.map(([name, { count }]) => [name, count(world, me.id)])),
      paid: me.diamonds - world.people.get(me.id)!.diamonds,
    }),
  }
}

type Started = Awaited<ReturnType<typeof start>>

const once = { ...Object.fromEntries(all.map(([name]) => [name, 1])), paid: cost }
/**
 * Sorted, since late answers come in no fixed order. The two gifts share a name, so it stands here
 * twice.
 */
const names = all.flatMap(([, { told }]) => told ?? []).toSorted()

const troubles = {
  'has no answer': () => new Promise<Response>(() => {}),
  'a gateway answers': () => new Response('<html>', { status: 503 }),
}
for (const [what, trouble] of Object.entries(troubles)) {
  test(`what ${what} is done and paid once, though other things happen, and then the same again`, async () => {
    const { setTrouble, askAll, done, told } = await start()
    setTrouble(trouble)
    expect((await askAll()).map(({ status }) => status)).toEqual(
      all.map(([, change]) => (change.told ? 'unclear' : 'timeout')),
    )
    // The second round starts while the trouble is still set, and nothing is awaited before it
    // ends. Its requests therefore meet whatever the first round has left open.
    const again = askAll()
    setTrouble(null)
    // On a busy machine an answer may come late.
    const settled = await Promise.all((await again).map((answer) => answer.later?.() ?? answer))
    expect(settled.filter(({ isSuccess }) => !isSuccess)).toEqual([])
    // Asked for twice, yet each count is 1 and 750 diamonds are gone; a change carried out again
    // would show as 2.
    expect(done()).toEqual(once)
    expect(told.toSorted()).toEqual(names)
  })
}

test('what has no answer when the app is closed is done and paid once, and told after the next start', async () => {
  const { setTrouble, askAll, done, told, restart } = await start()
  setTrouble(troubles['has no answer'])
  await askAll()
  restart()
  setTrouble(null)
  // Nobody has tapped again: what is told from here on comes from requests that outlasted the
  // restart.
  AppRequest.resume()
  await expect.poll(() => told.toSorted()).toEqual(names)
  // What is only of use to who waits for it comes with the next tap.
  for (const [, { ask, told }] of all) if (!told) expect((await ask()).isSuccess).toBe(true)
  expect(done()).toEqual(once)
})

const isUnconfirmed = /^没能确认刚才的“.+”是否成功，请查看一下$/

/** What may become of the answers, and what the person reads in the end. */
const fates: Record<string, { begin: (cloud: Started) => () => void; reads: RegExp }> = {
  'get lost': { begin: ({ lose }) => lose(), reads: isUnconfirmed },
  'come late': {
    // 1200 ms is more than the client's usual 1000 ms, but well within the sixfold limit for a
    // request that is sent once.
    begin: ({ setTrouble }) => setTrouble((answer) => new Promise((go) => setTimeout(go, 1200, answer))),
    reads: /^$/,
  },
  'are errors with words': {
    // 500 is no gateway status and the body has the server's wrapper, so it counts as an answer
    // and its words are shown.
    begin: ({ setTrouble }) =>
      setTrouble(() => Response.json({ code: 500, message: '服务器开小差了' }, { status: 500 })),
    reads: /^服务器开小差了$/,
  },
  "can't be read": {
    // A `status` key is enough to pass as the server's answer, but "done" doesn't say whether the
    // change succeeded.
    begin: ({ setTrouble }) => setTrouble(() => Response.json({ status: 'done' })),
    reads: isUnconfirmed,
  },
  'tell something else': {
    // The wrapper is in order and only the data is unexpected, so a call may end as a success
    // without words or as unconfirmed.
    begin: ({ setTrouble }) => setTrouble(() => Response.json({ status: 0, data: 'done' })),
    reads: /^$|^没能确认/,
  },
}
for (const [fate, { begin, reads }] of Object.entries(fates)) {
  test(`a server that knows no request again is asked once, and the person sees what they paid, though its answers ${fate}`, async () => {
    const cloud = await start({ knowsRepeats: false })
    const { askAll, done, user, balance } = cloud
    // Gives the person a balance from before the changes, so that the check at the end can't pass
    // without a newer one.
    await refreshDiamondBalance()
    const end = begin(cloud)
    const first = await askAll()
    const settled = await Promise.all(first.map((answer) => answer.later?.() ?? answer))
    // The trouble also replaces the answers about the balance, so it has to end before the right
    // one can arrive.
    end()
    // Only changes with a `told` name are held to these texts; the other three may fail in their
    // own words.
    const words = settled.flatMap(({ errorMessage }, at) => (all[at]![1].told ? [errorMessage] : []))
    expect(words.filter((text) => !reads.test(text))).toEqual([])
    await expect.poll(() => user.diamonds.value).toBe(balance())
    expect(done()).toEqual(once)
  })
}

test('who taps again while such a server is still silent waits for the same answer', async () => {
  const { setTrouble, askAll, done, told } = await start({ knowsRepeats: false })
  const released = new OneShot()
  setTrouble((answer) => released.done.then(() => answer))
  // Returns once the client has stopped waiting, while the answers themselves are still held back.
  await askAll()
  const again = askAll()
  // Let go only after the second round has begun, so both rounds depend on the one answer. Had the
  // second tap sent anything, this server would have done it again and the counts would be 2.
  released.complete()
  // On a busy machine an answer may come late.
  const settled = await Promise.all((await again).map((answer) => answer.later?.() ?? answer))
  expect(settled.filter(({ isSuccess }) => !isSuccess)).toEqual([])
  expect(done()).toEqual(once)
  expect(told.toSorted()).toEqual(names)
})
