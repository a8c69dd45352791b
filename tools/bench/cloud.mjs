// What the cloud's memory costs: a world full of feedback and a person with many friends, beside an empty world; and all that
// the app can ask for after two months, beside the same people's first day.
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { TESTED } from '../setup.mjs'
import { liveFor } from './kit/liveFor.mjs'
import { fully, inTurns } from './kit/phone.mjs'

const ENTRIES = 50_000
const FRIENDS = 200
const AT_ONCE = 50
/** In days. */
const TWO_MONTHS = 60
/** So many are looked at once more: of many answers, some are slow by chance. */
const SUSPECTS = 5
/** What an answer may cost more by then: a table that is read whole takes longer. */
const MORE_MS = 2

const { appKey, appSecret } = JSON.parse(readFileSync('settings.json', 'utf8'))
let signed = 0

/** A world with somebody in it, and the milliseconds that an answer takes there. */
async function openWorld(folder) {
  const cloud = await import(pathToFileURL(`${TESTED}/cloud/main.js`))
  let { site, world, close } = cloud.openCloud(folder)
  let token = ''
  async function ask(method, path, body) {
    const nonce = String(++signed)
    const Sign = createHash('md5').update(`App-VersionAppKey${appKey}Nonce${nonce}Timestamp${appSecret}`).digest('hex')
    const headers = { Nonce: nonce, Sign: Sign.toUpperCase(), 'Access-Token': token }
    const answer = await site.request(path, { method, headers, body: body && JSON.stringify(body) })
    return answer.json()
  }
  const login = { login_type: 1, identifier: cloud.numbersToTry.newcomer, verify_code: cloud.EVERYONES_CODE }
  const { data: me } = await ask('POST', '/api/v1/user/login', login)
  token = me.access_token
  const clock = async (...question) => {
    const from = performance.now()
    for (let at = 0; at < AT_ONCE; at++) {
      const { status } = await ask(...question)
      if (status !== 0) throw new Error(`${question[1]} was refused`)
    }
    return (performance.now() - from) / AT_ONCE
  }
  /** All that the app can ask for. Each endpoint takes the fields that it knows. */
  const questions = () => {
    const fields = `user_id=${me.user_id}&target_uid=${me.user_id}&room_id=${world.rooms.keys({ limit: 1 })}&size=20`
    const paths = site.routes.filter(({ method, path }) => method === 'GET' && path.startsWith('/api/'))
    return [...new Set(paths.map(({ path }) => path))].flatMap((path) =>
      (path.endsWith('/moment/list') ? [1, 2, 3, 5] : [1]).map((type) => `${path}?list_type=${type}&${fields}`),
    )
  }
  async function clockOnce(path) {
    world.step(() => world.balloonDays.removeAll()) // people read some letters a day
    const from = performance.now()
    await ask('GET', path)
    return performance.now() - from
  }
  async function growOld(days) {
    liveFor(days, world, me.user_id)
    await close()
    ;({ site, world, close } = cloud.openCloud(folder))
  }
  return { world, id: me.user_id, clock, clockOnce, questions, growOld, close: () => close() }
}

export default async function measureCloud({ folder }) {
  const worlds = []
  for (const name of ['full', 'empty', 'old', 'young']) worlds.push(await openWorld(join(folder, name)))
  const [full, empty, old, young] = worlds
  full.world.step(() => {
    for (let at = 0; at < fully(ENTRIES); at++)
      full.world.feedback.put(1e9 + at, { kind: 'feedback', content: '你好'.repeat(50) })
    for (const circle of ['following', 'fans', 'friends'])
      for (let at = 0; at < FRIENDS; at++) full.world.circles.put([full.id, circle, at], at)
  })
  const feedback = ['POST', '/api/v1/common/feedback', { content: '你好', option_id: 1, media_list: [] }]
  const [save, plainSave] = await inTurns(
    9,
    () => full.clock(...feedback),
    () => empty.clock(...feedback),
  )
  const self = ['GET', '/api/v1/user/self']
  const [read, plainRead] = await inTurns(
    9,
    () => full.clock(...self),
    () => empty.clock(...self),
  )
  await old.growOld(fully(TWO_MONTHS))
  await young.growOld(1)
  /** Those first that two months have slowed down most. */
  async function rank(paths, count) {
    const answers = []
    for (const path of paths) {
      const [ours, plain] = await inTurns(
        count,
        () => old.clockOnce(path),
        () => young.clockOnce(path),
      )
      answers.push({ path, ours, plain, limit: plain * 2 + MORE_MS })
    }
    return answers.toSorted((one, other) => other.ours - other.limit - (one.ours - one.limit))
  }
  const questions = old.questions()
  const suspects = (await rank(questions, 9)).slice(0, SUSPECTS).map(({ path }) => path)
  const [worst] = await rank(suspects, 51)
  for (const { close } of worlds) await close()
  return [
    {
      what: `the answer that two months slow down most, of ${questions.length}: ${worst.path.split('?')[0]}`,
      ours: worst.ours,
      unit: 'ms',
      beside: ['on the first day', worst.plain],
      limit: worst.limit,
    },
    {
      what: `a save among ${ENTRIES} others`,
      ours: save,
      unit: 'ms',
      beside: ['in an empty world', plainSave],
      limit: plainSave * 1.5,
    },
    {
      what: `the own record of who has ${FRIENDS} friends`,
      ours: read,
      unit: 'ms',
      beside: ['of who has none', plainRead],
      limit: plainRead * 3,
    },
  ]
}
