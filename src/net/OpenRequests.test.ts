/*
 * Sends real requests from the app to a test cloud whose answers can be lost, held or replaced,
 * and checks that a change which counts once takes effect once and that the person learns how it
 * ended. Most tests follow one path: sign in, disturb the answers for a path, ask with a short
 * timeout, then let answers through and compare what the cloud has stored with what was told late.
 * A second `AppRequest.init` stands for a restart, after which `AppRequest.resume` goes on with
 * what is still kept for the account that is signed in.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { endLogins } from '../../cloud/people/logins'
import type { Person } from '../../cloud/people/people'
import { startTestCloud } from '../../testing/startTestCloud'
import { destroyAccount, fetchAppVersion, fetchUserDetail, sendSmsCode } from '../account/accountApi'
import { postFeedback } from '../account/feedback/feedbackApi'
import { updateProfile } from '../account/profile/updateProfile'
import { setTeenMode } from '../account/teenager/teenagerApi'
import { isReachable, reportNoAnswer, setServerProbe } from '../core/reachability'
import { find } from '../core/services'
import { KNOWS_REPEATS } from '../models/repeats'
import { onClockDoubt, setServerTime, untilTimeIsSure } from '../platform/serverClock'
import { changeBlocked } from '../relation/changeBlocked'
import { followUser } from '../relation/relationApi'
import { finishStoreOrder } from '../wallet/payment/paymentApi'
import { AppRequest } from './AppRequest'
import { forgetRequest, keptRequests } from './KeptRequest'
import { onLateAnswer } from './lateAnswers'

const FEEDBACK = '/api/v1/common/feedback'
const write = (content: string) => postFeedback({ optionId: 1, content, media: ['cloud:/a.jpg'] })

/** The app and its cloud. Once somebody is signed in, nobody waits long for an answer. */
async function start(options?: { knowsRepeats: boolean }) {
  const started = await startTestCloud(options)
  const signIn = async (who?: Partial<Person>) => {
    // Signing in runs without the 300 ms limit, which would otherwise still hold from an earlier
    // call when a test signs in two people.
    AppRequest.init({ baseURL: started.origin })
    const person = await started.signIn(who)
    AppRequest.init({ baseURL: started.origin, timeout: 300 })
    return person
  }
  return { ...started, signIn }
}

/** What the person reads about answers that came late. */
function hearLateAnswers() {
  const told: string[] = []
  // An answer with an error message is told by that message, one without as "done", and a null
  // answer as "unknown", so a lost feedback that succeeds in the end reads "提反馈: done".
  onLateAnswer(({ what }, answer) => told.push(`${what}: ${answer ? answer.errorMessage || 'done' : 'unknown'}`))
  return told
}

test('what counts once is sent until it is answered, and done once', async () => {
  // Uses the cloud directly, not `start`, so the 300 ms limit is not set and `sent` can stay
  // pending until the answers are mended.
  const { signIn, lose, world } = await startTestCloud()
  await signIn()
  const mend = lose(FEEDBACK)
  const sent = write('你好')
  // The cloud has stored the feedback although its answer was lost. The count must still be 1
  // after mending, when the request has been answered.
  await expect.poll(() => world.feedback.count()).toBe(1)
  mend()
  expect((await sent).isSuccess).toBe(true)
  expect(world.feedback.count()).toBe(1)
})

test('without an answer it goes on, whatever else is sent; then the person is told, and the same request is a new one', async () => {
  const { signIn, lose, world } = await start()
  const told = hearLateAnswers()
  await signIn()
  const mend = lose(FEEDBACK)
  expect((await write('一')).status).toBe('unclear')
  expect((await write('二')).status).toBe('unclear')
  // Same method, path and data as the first request, which is still open, so `ask` joins that one.
  // Three calls thus leave two requests, two stored records and two late answers.
  expect((await write('一')).status).toBe('unclear')
  expect(world.feedback.count()).toBe(2)
  mend()
  await expect.poll(() => told).toEqual(['提反馈: done', '提反馈: done'])
  // Both requests are answered and no longer open, so equal content finds nothing to join and a
  // third record is stored.
  expect((await write('一')).isSuccess).toBe(true)
  expect(world.feedback.count()).toBe(3)
})

test('it outlives the app, and the login', async () => {
  const { signIn, lose, world, origin, user } = await start()
  const told = hearLateAnswers()
  const me = await signIn()
  const mend = lose(FEEDBACK)
  expect((await write('你好')).status).toBe('unclear')
  AppRequest.init({ baseURL: origin }) // as after a restart
  // The login ends on both sides: in the cloud here, on the device in the next line. What is kept
  // belongs to the account and not to the login, so it must survive this.
  world.step(() => endLogins(world, me.id))
  user.clearSession()
  mend()
  await signIn()
  AppRequest.resume()
  await new Promise((soon) => setTimeout(soon, 200))
  // Somebody else is signed in now. `resume` takes up open requests of the current account alone,
  // so nothing may be told even though answers get through again.
  expect(told).toEqual([])
  await signIn(me)
  AppRequest.resume()
  await expect.poll(() => told).toEqual(['提反馈: done'])
  // The request is repeated with the signature it was first sent with, by which the cloud
  // recognises it under the new login too.
  expect(world.feedback.count()).toBe(1)
})

test.each([true, false])(
  'what is answered while somebody else is signed in is told to who has asked, and the same is new then: %s',
  async (knowsRepeats) => {
    const { signIn, hold, world, user } = await start({ knowsRepeats })
    const told: unknown[] = []
    onLateAnswer(({ what, account }, answer) => told.push([what, account, answer?.isSuccess]))
    await signIn()
    // Both tokens are noted so that the account can be switched below without another login.
    const other = user.token.peek()!
    const me = await signIn()
    const own = user.token.peek()!
    const release = hold(FEEDBACK)
    expect((await write('你好')).status).toBe('unclear')
    void write('你好') // asks again at once
    await release.asked
    // The answer is released while the other person is signed in; it must still be told under the
    // account that asked, `me.id`.
    user.setToken(other)
    release()
    await new Promise((soon) => setTimeout(soon, 500))
    user.setToken(own)
    AppRequest.resume()
    await expect.poll(() => told).toEqual([['提反馈', me.id, true]])
    expect((await write('你好')).isSuccess).toBe(true)
    // Two records: the one answered late and the new one. The last call got its answer in time, so
    // the number of late answers stays at 1.
    expect([world.feedback.count(), told.length]).toEqual([2, 1])
  },
)

test.each([
  ['a broken server', 500, '{"status":500,"error":"Internal Server Error"}'],
  ['a busy gateway', 503, '{"code":503,"message":"Service Unavailable"}'],
  ['a gateway that has waited too long', 524, '<html>'],
  ['the page of a public network', 200, '<html>'],
  ['a stranger', 403, '{"error":"forbidden"}'],
])('what %s answers is no answer', async (_, status, body) => {
  const { signIn, site, world } = await start()
  const told = hearLateAnswers()
  await signIn()
  let isInTheWay = true
  const serve = site.fetch
  site.fetch = async (request, ...rest) => {
    // The cloud handles the request first and its answer is swapped afterwards. The feedback is
    // therefore stored although the app sees only the foreign body, and repeating it must not
    // store a second one.
    const answer = await serve(request, ...rest)
    return isInTheWay && request.url.endsWith(FEEDBACK) ? new Response(body, { status }) : answer
  }
  expect((await write('你好')).status).toBe('unclear')
  isInTheWay = false
  await expect.poll(() => told).toEqual(['提反馈: done'])
  expect(world.feedback.count()).toBe(1)
})

test('what the store has sold is told to any server until it answers: the purchase has a number', async () => {
  // This server does not know repeats, so `isRepeated` can hold only through `hasOwnNumber`.
  // Without that the request would not go out a second time and the poll below would fail.
  const { signIn, lose, site } = await startTestCloud({ knowsRepeats: false })
  await signIn()
  const path = '/api/v1/payment/order/apple/finish'
  const mend = lose(path)
  const serve = vi.spyOn(site, 'fetch')
  const told = finishStoreOrder('purchase', 'order')
  const asked = () => serve.mock.calls.filter(([{ url }]) => url.endsWith(path)).length
  await expect.poll(asked).toBeGreaterThan(1)
  mend()
  expect((await told).status).toBe('error') // nobody has ordered it, says the server itself
})

test('what another tab has told already is new when it is asked for again', async () => {
  const { signIn, lose, world } = await start()
  const told = hearLateAnswers()
  await signIn()
  const mend = lose(FEEDBACK)
  expect((await write('你好')).status).toBe('unclear')
  // Removes the stored entry while this tab still has the request open. At the next look
  // `ofAccount` finds it kept no longer and lets go of it, so equal content opens a new request.
  forgetRequest(keptRequests()[0]!) // the other tab has had the answer
  mend()
  // Leaves time for a late answer to arrive, so that the empty list below proves that nothing was
  // told twice.
  await new Promise((soon) => setTimeout(soon, 1000))
  expect((await write('你好')).isSuccess).toBe(true)
  expect([world.feedback.count(), told]).toEqual([2, []])
})

test('a server that knows no request again since the last start is not asked twice', async () => {
  const { signIn, lose, site, origin } = await start()
  const told = hearLateAnswers()
  await signIn()
  const mend = lose(FEEDBACK)
  expect((await write('你好')).status).toBe('unclear')
  AppRequest.init({ baseURL: origin }) // as after a restart
  const serve = site.fetch
  const asked: string[] = []
  // Put in place after the first attempt, which still met a server that knows repeats and was
  // therefore kept. From here on every answer lacks the header by which the app learns this.
  site.fetch = async (request, ...rest) => {
    asked.push(new URL(request.url).pathname)
    const answer = await serve(request, ...rest)
    answer.headers.delete(KNOWS_REPEATS)
    return answer
  }
  mend()
  AppRequest.resume()
  await expect.poll(() => told).toEqual(['提反馈: unknown'])
  // The outcome is "unknown" because the app gave up repeating, not because a second attempt
  // failed: the path was never asked again.
  expect(asked).not.toContain(FEEDBACK)
})

test('who was promised to hear of it does so after the next start, also where a server is asked once', async () => {
  const { signIn, hold, world, origin } = await start({ knowsRepeats: false })
  const told = hearLateAnswers()
  await signIn()
  const release = hold(FEEDBACK)
  expect((await write('你好')).errorMessage).toBe('还没有收到回应，有结果会告诉你')
  AppRequest.init({ baseURL: origin }) // as after a restart
  AppRequest.resume()
  await expect.poll(() => told).toEqual(['提反馈: unknown'])
  // The feedback is stored although its answer is still held, and the entry is gone from the
  // device, so a further start would not tell of it again.
  expect([world.feedback.count(), keptRequests()]).toEqual([1, []])
  release()
  await expect.poll(() => told.length).toBe(2) // the first tab, which was not closed here, tells what it hears
})

test('a later request ends an older one that has no answer', async () => {
  const { signIn, lose, world } = await start()
  const told = hearLateAnswers()
  const bo = await signIn()
  const me = await signIn()
  const mend = lose('/api/v1/relation/follow')
  expect((await followUser(bo.id, true)).status).toBe('unclear')
  // Both calls concern the same relation, so the unfollow drops the open follow. If that were
  // still repeated, it could take effect after the unfollow.
  expect((await followUser(bo.id, false)).status).toBe('unclear')
  mend()
  await expect.poll(() => told).toEqual(['取消关注: done'])
  // Time for a dropped follow to do harm, if it were still being sent.
  await new Promise((soon) => setTimeout(soon, 500))
  expect(world.follows.has([me.id, bo.id])).toBe(false)
})

test('who deletes their account hears of it, although their login has ended with it', async () => {
  const { signIn, lose, world } = await startTestCloud()
  const me = await signIn()
  const mend = lose('/api/v1/user/destroy')
  const deletion = destroyAccount()
  // Waits until the cloud has deleted the account while the answer is still lost. What follows
  // must succeed for somebody whose login is already gone.
  await expect.poll(() => world.people.get(me.id)!.destroyedAt).not.toBeNull()
  mend()
  expect((await deletion).isSuccess).toBe(true)
})

test('what was asked without a network has failed: it does not happen by itself later', async () => {
  const { signIn, world, origin } = await start()
  const told = hearLateAnswers()
  const me = await signIn()
  const setNetwork = async (isThere: boolean) => {
    setServerProbe(async () => isThere)
    // On a busy machine the server may just be asked whether it is there: that answer is older.
    const isKnown = () => {
      reportNoAnswer()
      return isReachable.value === isThere
    }
    await expect.poll(isKnown, { interval: 400 }).toBe(true)
  }
  // Reachability is shared by the whole module, so a test that left it switched off would make
  // later ones fail.
  onTestFinished(() => setNetwork(true))
  await setNetwork(false)
  for (const answer of await Promise.all([write('你好'), destroyAccount()])) {
    expect(answer.errorMessage).toBe('网络连接失败，请检查网络设置')
    // A null `later` means that the outcome is final. An "unclear" answer would instead promise
    // news to come.
    expect(answer.later).toBeNull()
  }
  await setNetwork(true)
  AppRequest.init({ baseURL: origin }) // as after a restart
  AppRequest.resume()
  expect((await write('再见')).isSuccess).toBe(true)
  // Only the feedback written after the network came back exists; "你好" was neither kept nor sent
  // by the restart.
  expect(world.feedback.values().map(({ content }) => content)).toEqual(['再见'])
  expect(world.people.get(me.id)!.destroyedAt).toBeNull()
  expect(told).toEqual([])
})

test('no secret lies on the device, however deep in a request', async () => {
  const { signIn, lose } = await start()
  await signIn()
  const path = '/api/v1/user/teen_mode'
  lose(path)
  const ask = (data: object) => AppRequest.post(path, { data: { data }, countsOnce: true })
  await Promise.all([ask({ note: 'kept' }), ask({ form: [{ password: 'hidden' }] })])
  // Both requests are still open, but masking changes the one with a password inside an array, so
  // `open` does not let it outlive the app. The harmless note is unchanged by masking and is kept.
  expect(keptRequests().map(({ data }) => data)).toEqual([{ data: { note: 'kept' } }])
})

test('half an hour later nobody asks any more, and the person is told so', async () => {
  const { signIn, lose } = await start()
  const told = hearLateAnswers()
  await signIn()
  lose(FEEDBACK)
  expect((await write('你好')).status).toBe('unclear')
  // The answers are never mended here, so only age can end the request: 31 minutes is just past
  // the half hour.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 31 * 60_000)
  await expect.poll(() => told).toEqual(['提反馈: unknown'])
})

test.each([
  ['a minute back', -60_000],
  ['forty minutes ahead', 40 * 60_000],
])('a phone whose clock is set %s goes on asking, and does nothing twice', async (_, ms) => {
  // From a full hour on: the cloud keeps its answers by the hour.
  const begin = Math.floor(Date.now() / 3600_000) * 3600_000 - performance.now()
  // Real time that does not depend on the mocked `Date.now`. Begun at 10:25, it starts at 10:00
  // and runs on with `performance.now`; `ahead` is added for the phone's clock alone.
  const now = () => begin + performance.now()
  let ahead = 0
  vi.spyOn(Date, 'now').mockImplementation(() => now() + ahead)
  const { signIn, lose, world } = await start()
  const told = hearLateAnswers()
  await signIn()
  const mend = lose(FEEDBACK)
  expect((await write('你好')).status).toBe('unclear')
  // When the clock is in doubt, the server time is set from `now()`, without the shift. Otherwise
  // forty minutes ahead would make a request that is seconds old look older than half an hour.
  onTestFinished(onClockDoubt(async () => setServerTime(now())))
  ahead = ms
  await untilTimeIsSure()
  // Has to join the open request despite the jump; a new one would store the feedback twice.
  expect((await write('你好')).status).toBe('unclear')
  mend()
  await expect.poll(() => told).toEqual(['提反馈: done'])
  expect(world.feedback.count()).toBe(1)
})

test('whatever was changed shows once the server has said so, however late', async () => {
  const { signIn, lose, user } = await start()
  const bo = await signIn()
  await signIn()
  const mend = ['user/update', 'relation/follow', 'relation/black'].map((path) => lose(`/api/v1/${path}`))
  expect((await updateProfile({ nickname: '小雨' })).status).toBe('unclear')
  expect((await followUser(bo.id, true)).status).toBe('unclear')
  expect((await changeBlocked(bo.id, true)).status).toBe('unclear')
  // Nobody waits for these three any more, so what shows below can come only from the late
  // answers.
  for (const end of mend) end()
  await expect.poll(() => user.mineInfo.value?.nickname).toBe('小雨')
  await expect.poll(() => find('FollowStatusStore').isFollowing(bo.id)).toBe(true)
  await fetchUserDetail(bo.id)
  await expect.poll(() => user.person(bo.id).value?.isBlack).toBe(true)
})

test('a code that is asked for again within a minute is the same one, and later a new one', async () => {
  const { lose, world, origin } = await start()
  await fetchAppVersion() // the app begins with it, and learns that this server knows a request again
  AppRequest.init({ baseURL: origin, timeout: 300 })
  const phone = '13912345678'
  const ask = async () => {
    const { isSuccess } = await sendSmsCode(phone)
    return { isSuccess, code: world.smsCodes.get(phone)!.code }
  }
  const mend = lose('/api/v1/user/send_sms')
  const { code } = await ask()
  mend()
  expect(await ask()).toEqual({ isSuccess: true, code })
  lose('/api/v1/user/send_sms')
  const lost = await ask()
  // One second past the minute: the open request now counts as past in `ask`, so the same number
  // opens a new request and gets a new code.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000)
  mend()
  const last = await ask()
  expect(last.isSuccess).toBe(true)
  expect(last.code).not.toBe(lost.code)
})

test('a child lock that was switched off meanwhile is switched on anew', async () => {
  const { signIn, lose, world } = await start()
  const me = await signIn()
  const code = '1234'
  const mend = lose('/api/v1/user/teen_mode')
  await setTeenMode(true, code)
  // Ends the open request to switch on. Otherwise the third call, equal to the first, would join
  // it and the lock could stay off.
  await setTeenMode(false, code)
  mend()
  const answer = await setTeenMode(true, code)
  // The call may give up waiting after 300 ms; `later` then leads to the final answer.
  expect((await (answer.later?.() ?? answer)).isSuccess).toBe(true)
  expect(world.people.get(me.id)!.teenLock).not.toBe('')
})

test('a refusal that came when nobody waited any more is not the answer to the next request', async () => {
  const { origin } = await start()
  AppRequest.init({ baseURL: origin, timeout: 200 })
  const { fetch } = globalThis
  // Arrives after 500 ms, when the caller has given up at 200 ms.
  const refused = new Promise<Response>((go) => setTimeout(go, 500, Response.json({ status: 1, msg: '钻石不足' })))
  const answers = [refused, Response.json({ status: 0 })]
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, more) =>
    String(address).endsWith('/buy') ? answers.shift()! : fetch(address, more),
  )
  const buy = () => AppRequest.post('/buy', { countsOnce: true })
  expect((await buy()).status).toBe('timeout')
  await refused
  // Lets the app deal with the refusal first. The next call must then fetch the second answer and
  // not be handed the old one.
  await new Promise((soon) => setTimeout(soon, 50))
  expect((await buy()).isSuccess).toBe(true)
})
