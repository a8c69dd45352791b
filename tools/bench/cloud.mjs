// What the cloud's memory costs: a world full of feedback, a person with many friends, and a world of two months, beside an
// empty world.
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { TESTED } from '../setup.mjs'
import { liveTwoMonths } from './kit/liveTwoMonths.mjs'
import { inTurns } from './kit/phone.mjs'

const ENTRIES = 50_000
const FRIENDS = 200
const AT_ONCE = 50
/** What the app asks for again and again. */
const OFTEN = [
  'balloon/recommend',
  'user/balloon',
  'awesome/emoji_kitchen/check',
  'home/user/recommend',
  'room/conf',
  'room/list?type=0',
  'moment/list?list_type=1',
  'moment/list?list_type=2',
  'moment/list?list_type=5',
  'task/list',
  'wallet/balance',
  'user/social_profile?target_uid=ME',
]

const { appKey, appSecret } = JSON.parse(readFileSync('settings.json', 'utf8'))
let signed = 0

/** A world with somebody in it, and the milliseconds that an answer takes there. */
async function openWorld(name) {
  const cloud = await import(pathToFileURL(`${TESTED}/cloud/main.js`))
  const folder = `.local/bench/${name}`
  let { site, world, close } = cloud.openCloud(folder, { isFresh: true })
  let token = ''
  async function ask(method, path, body) {
    const nonce = String(++signed)
    const Sign = createHash('md5').update(`App-VersionAppKey${appKey}Nonce${nonce}Timestamp${appSecret}`).digest('hex')
    const headers = { Nonce: nonce, Sign: Sign.toUpperCase(), 'Access-Token': token }
    const answer = await site.request(`/api/v1/${path}`, { method, headers, body: body && JSON.stringify(body) })
    const { status, data } = await answer.json()
    if (status !== 0) throw new Error(`${path} was refused`)
    return data
  }
  const login = { login_type: 1, identifier: cloud.numbersToTry.newcomer, verify_code: cloud.EVERYONES_CODE }
  const me = await ask('POST', 'user/login', login)
  token = me.access_token
  const clock = async (...question) => {
    const from = performance.now()
    for (let at = 0; at < AT_ONCE; at++) await ask(...question)
    return (performance.now() - from) / AT_ONCE
  }
  /** One after the other, all that is asked often. */
  async function clockOften() {
    world.step(() => world.balloonDays.removeAll()) // people read some letters a day
    const from = performance.now()
    for (const path of OFTEN) await ask('GET', path.replace('ME', me.user_id))
    return performance.now() - from
  }
  async function growOld() {
    liveTwoMonths(world, me.user_id)
    await close()
    ;({ site, world, close } = cloud.openCloud(folder))
  }
  return { world, id: me.user_id, clock, clockOften, growOld }
}

export default async function measureCloud() {
  const [full, empty] = [await openWorld('full'), await openWorld('empty')]
  full.world.step(() => {
    for (let at = 0; at < ENTRIES; at++)
      full.world.letters.put(1e9 + at, { kind: 'feedback', content: '你好'.repeat(50) })
    for (const circle of ['following', 'fans', 'friends'])
      for (let at = 0; at < FRIENDS; at++) full.world.circles.put([full.id, circle, at], at)
  })
  const feedback = ['POST', 'common/feedback', { content: '你好', option_id: 1, media_list: [] }]
  const [save, plainSave] = await inTurns(
    9,
    () => full.clock(...feedback),
    () => empty.clock(...feedback),
  )
  const self = ['GET', 'user/self']
  const [read, plainRead] = await inTurns(
    9,
    () => full.clock(...self),
    () => empty.clock(...self),
  )
  const [old, young] = [await openWorld('old'), await openWorld('young')]
  await old.growOld()
  const [often, plainOften] = await inTurns(9, old.clockOften, young.clockOften)
  return [
    {
      what: `${OFTEN.length} questions in a world of two months`,
      ours: often,
      unit: 'ms',
      beside: ['in a new one', plainOften],
      limit: plainOften * 3,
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
