/*
 * Checks how requests end up as results, from the bare body of an answer to the end of a login.
 * The first tests call the parsing and error mapping directly; the others start a test cloud and
 * send real requests to it. Where a case needs an odd answer, the test adds a route or replaces
 * the site's `fetch`. Where timing matters, `hold` keeps an answer back until the test releases
 * it.
 */
import { expect, test, vi } from 'vitest'
import { endLogins } from '../../cloud/people/logins'
import { startTestCloud } from '../../testing/startTestCloud'
import { fetchMyConfig, fetchSelfInfo, requestLogin } from '../account/accountApi'
import { isServerThere } from '../core/reachability'
import { cancelThrottle } from '../core/throttle'
import { masked } from '../models/fieldTypes'
import { int, text } from '../models/Model'
import { UserInfoModel, UserTagModel } from '../models/user'
import { AppRequest } from './AppRequest'
import { onLoginExpired } from './loginStatus'
import { mapRequestError } from './mapRequestError'
import { parseResponse } from './parseResponse'
import { computeRequestSign } from './sign'

// Each row pairs a body with the fields expected of its result. `status: 0` beside `code: 5` is a
// success, because `??` passes over null and undefined but not 0; with `status: null` the 5
// counts. The text '0' fails the whole-number check while the envelope is read, whereas missing
// data fails later, hence the two messages. A bare 7 has no envelope, so its code stays 200.
test.each<[unknown, object]>([
  [
    { status: 0, msg: '', data: 5 },
    { status: 'success', code: 0, data: 5 },
  ],
  [
    { code: 1001, message: '太快了' },
    { status: 'error', code: 1001, message: '太快了' },
  ],
  [
    { status: 0, code: 5, data: 1 },
    { status: 'success', code: 0 },
  ],
  [
    { status: null, code: 5 },
    { status: 'error', code: 5 },
  ],
  [{ status: '0' }, { status: 'parseError', message: '请求错误' }],
  [{ status: 0 }, { status: 'parseError', message: '解析错误' }],
  [
    { status: 0, data: 'five' },
    { status: 'parseError', message: '解析错误' },
  ],
  [7, { status: 'success', code: 200, data: 7 }],
])('the answer %j is read as %j', (body, result) => {
  expect(parseResponse(body, { type: int })).toMatchObject(result)
})

test('a failure always has words, also where the answer has none', () => {
  // The envelope has no message, so `parseResponse` passes on an empty one; `errorMessage` must
  // still give words.
  expect(parseResponse({ status: 3 }, { type: int }).errorMessage).toBe('请求错误')
  expect(parseResponse({ status: 0, data: null }, { type: int }).errorMessage).toBe('解析错误')
  // A `TypeError` is no `RequestFailure`, so it takes the first branch of `mapRequestError`.
  expect(mapRequestError(new TypeError('x')).status).toBe('networkError')
})

test('the server accepts what the app signs, and nothing else', async () => {
  const { origin } = await startTestCloud()
  expect((await AppRequest.get('/api/v1/common/version')).isSuccess).toBe(true)
  // The signature has the right form, but the timestamp, nonce and version it was made from are
  // not sent along.
  const forged = await fetch(`${origin}/api/v1/common/version`, {
    headers: { Sign: computeRequestSign('1', '2', '3') },
  })
  expect(forged.status).toBe(403)
})

test('lists are read under their key, with what stands beside them', async () => {
  const { signIn, user } = await startTestCloud()
  const me = await signIn()
  const tags = await AppRequest.getList('/api/v1/config/user_tags', { as: UserTagModel })
  expect(tags.data?.length).toBeGreaterThan(5)
  const detail = '/api/v1/user/detail'
  const queryParameters = { user_id: user.userId }
  const page = await AppRequest.getListWithExtras(detail, {
    queryParameters,
    listKey: 'medal_ids',
    extraKeys: ['nickname'],
    as: int,
  })
  expect(page.data).toEqual({ items: [], extras: { nickname: me.nickname } })
  expect((await AppRequest.get(detail, { queryParameters, dataKey: 'nickname', as: text })).data).toBe(me.nickname)
  expect((await AppRequest.get(detail, { queryParameters, as: UserInfoModel })).data?.userId).toBe(me.id)
})

test('a row that cannot be read is left out, at any depth; a list of nothing else is broken, not empty', async () => {
  const { site } = await startTestCloud()
  let answered: unknown[] = []
  // The handler reads `answered` at each request, so one route serves all the lists below.
  site.get('/rows', (c) => c.json({ status: 0, data: { rows: answered } }))
  const ids = async (rows: unknown[]) => {
    answered = rows
    const answer = await AppRequest.getList('/rows', { listKey: 'rows', as: UserInfoModel })
    // A failed answer has no data, so its status comes back instead. An empty list is not nullish
    // and stays `[]`.
    return answer.data?.map((user) => [user.userId, user.medalIds]) ?? answer.status
  }
  // The second row has its id as text and the third is null, so both drop out. The fourth stays
  // and loses just the null inside `medal_ids`, which leaves 7 and 8.
  const rows = [{ user_id: 1 }, { user_id: '2' }, null, { user_id: 3, medal_ids: [7, null, 8] }]
  expect(await ids(rows)).toEqual([
    [1, []],
    [3, [7, 8]],
  ])
  expect(await ids([null])).toBe('parseError')
  expect(await ids([])).toEqual([])
  // Leaving out broken parts belongs to the reading of answers. Read directly, the same row throws
  // because of its null medal.
  expect(() => UserInfoModel.fromJson(rows[3])).toThrow()
})

test('a slow server, a dead one and a broken answer each say so', async () => {
  const { site, origin } = await startTestCloud({ timeout: 1000 })
  // Answers after 1500 ms, past the time-out of 1000 ms set above.
  site.get('/slow', () => new Promise<Response>((answer) => setTimeout(() => answer(new Response('{}')), 1500)))
  site.get('/broken', (c) => c.text('<html>', 502))
  site.get('/busy', (c) => c.text('太多人啦', 503))
  site.get('/portal', (c) => c.text('<html>'))
  site.get('/stranger', (c) => c.json({ error: 'who are you?' }))
  site.get('/cut', (c) => c.text('{"status":0,"data":{"users":['))
  expect((await AppRequest.get('/slow')).message).toBe('请求超时，请检查网络连接')
  AppRequest.init({ baseURL: origin })
  // The body is markup and is not shown, so the message falls back to the status text. The plain
  // text of `/busy` is shown as it is.
  expect(await AppRequest.get('/broken')).toMatchObject({ status: 'error', code: 502, message: 'Bad Gateway' })
  expect((await AppRequest.get('/busy')).message).toBe('太多人啦')
  expect((await AppRequest.get('//localhost:1/busy')).code).toBe(404) // it stays with this server
  const page = { listKey: 'users', extraKeys: ['last_id'], as: text }
  // The body breaks off in the middle of its JSON: that is a parse error, not a lost connection.
  expect((await AppRequest.getListWithExtras('/cut', page)).message).toBe('解析错误')
  // Both answer with status 200, but neither body has the server's envelope, so they count as a
  // failed connection.
  for (const elsewhere of ['/portal', '/stranger']) {
    expect((await AppRequest.getListWithExtras(elsewhere, page)).message).toBe('网络连接失败，请检查网络设置')
  }
  // Swaps the port at the end of the origin for 1, where no server is expected to listen.
  AppRequest.init({ baseURL: origin.replace(/\d+$/, '1') })
  expect((await AppRequest.get('/')).message).toBe('网络连接失败，请检查网络设置')
})

test('the server is there if it says anything itself, and not if something else answers for it', async () => {
  const { site } = await startTestCloud()
  const signs: boolean[] = []
  expect(await isServerThere()).toBe(true)
  // A refusal with 403 still comes from the server itself; a page of HTML or an empty 502 comes
  // from something in between.
  for (const answer of [
    () => Response.json({ code: 403, message: '签名错误' }, { status: 403 }),
    () => new Response('<html>'),
    () => new Response('', { status: 502 }),
  ]) {
    site.fetch = answer
    signs.push(await isServerThere())
  }
  expect(signs).toEqual([true, false, false])
})

test('the end of the login is told once, and only for the login that is now', async () => {
  const { signIn, user, world, hold } = await startTestCloud()
  const told = vi.fn(() => user.clearSession())
  onLoginExpired(told)
  // Clears what an earlier call may have left under this key, as a throttle still running could
  // swallow the first notice.
  cancelThrottle('expired_token')
  const old = await signIn()
  world.step(() => endLogins(world, old.id))
  const release = hold('/api/v1/user/self')
  const late = fetchSelfInfo()
  // Wait until the request has arrived with the old token. Signing in sooner could send it with
  // the new one, and the 401 would then concern the current login.
  await release.asked
  await signIn()
  release()
  expect((await late).code).toBe(401)
  expect(told).not.toHaveBeenCalled()
  world.step(() => endLogins(world, user.userId))
  // Three refusals for one ended login arrive together and must lead to a single notice.
  const answers = await Promise.all([fetchSelfInfo(), fetchMyConfig(), fetchSelfInfo()])
  expect(answers.map((answer) => answer.code)).toEqual([401, 401, 401])
  expect(told).toHaveBeenCalledTimes(1)
  // `told` has cleared the session, so this 401 belongs to no login and is not told.
  expect((await fetchSelfInfo()).code).toBe(401)
  expect(told).toHaveBeenCalledTimes(1)
})

test('what one account has asked is no success for the next', async () => {
  const { signIn, user, hold } = await startTestCloud()
  await signIn()
  const release = hold('/api/v1/user/self')
  const late = fetchSelfInfo()
  // The first account's request must be on its way before the session changes; otherwise there
  // would be no late answer to turn away.
  await release.asked
  user.clearSession()
  await signIn()
  release()
  // The held answer belongs to the first account. Passing on its data would show that account to
  // the next one.
  expect(await late).toMatchObject({ status: 'cancelled', data: null })
  expect((await fetchSelfInfo()).data?.userId).toBe(user.userId)
})

test('credentials reach no log', async () => {
  const { signIn, user } = await startTestCloud()
  const me = await signIn()
  const answer = await requestLogin('phone', { identifier: me.phone, verifyCode: '123456' })
  // `rawData` is the body before it is read into a model, so it still holds the new token; the
  // header stands for the request's side.
  const shown = JSON.stringify(masked([answer.rawData, { 'Access-Token': user.accessToken }]))
  // Shows that the masked text still has content, without which the two checks below would prove
  // little.
  expect(shown).toContain('"user_id"')
  expect(shown).not.toContain(answer.data!.accessToken)
  expect(shown).not.toContain(user.accessToken!)
})
