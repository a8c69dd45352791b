/*
 * Turns a proof of identity, either a phone code or a voucher, into a person and a login token.
 * Login serves old and new accounts alike: an unknown account gets a bare person, which
 * `fill_info` completes later through `register`. Codes put into `smsCodes` by one route are used
 * up by login and by binding a number. Deletion only marks the person, ends the logins and
 * schedules `forgetAccount`; signing in again removes the mark, and the scheduled deed then does
 * nothing.
 */
import { randomBytes, randomInt } from 'node:crypto'
import { tryGetContext } from 'hono/context-storage'
import settings from '../../settings.json' with { type: 'json' }
import { int, text } from '../../src/models/Model'
import { MyConfigModel, UserTokenModel } from '../../src/models/session'
import { endAllRelations } from '../intimacy/parting'
import { setPresence } from '../messages/presence'
import { moveDiamonds } from '../money/moveDiamonds'
import { certificationAddress } from '../pages/certification'
import { type Deeds, later } from '../residents/later'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { faceOf } from './faces'
import { endLogins, startLogin } from './logins'
import { letResidentGreet, tellOfNewcomer } from './newcomers'
import {
  type Account,
  addPerson,
  findByAccount,
  isAdult,
  isNickname,
  KEPT_MS,
  linkAccount,
  type Person,
  publicIdOf,
} from './people'

// Signing up, in and out, and deleting an account.

declare module '../World' {
  interface World {
    /** Codes of the last minutes, by phone number. */
    smsCodes: Table<{ code: string; until: number }, string>
    /** Whom the carrier and WeChat vouch for, by the code that they gave out. Each code counts once. */
    vouchers: Table<Account, string>
  }
}

declare module '../residents/later' {
  interface Deeds {
    /** Nobody has come back to a deleted account in time. */
    forgetAccount: { userId: number; destroyedAt: number }
  }
}

const BANNED = 6050
/**
 * 90 days, or 7,776,000 seconds. The app is told this span for both tokens.
 */
const TOKEN_SECONDS = 90 * 24 * 3600
const CODE_MS = 5 * 60_000
/** Works for any phone number, so that nobody has to look for the code they were sent. */
export const EVERYONES_CODE = '123456'

const WELCOME_DIAMONDS = 100

/**
 * Login tells only `phone` apart; any other number makes it treat the identifier as a voucher.
 */
const LOGIN = { phone: 1, oneClick: 5, weChat: 6 }

/**
 * Eleven digits starting with 1, without country code: '13700000001' passes, '+8613700000001'
 * doesn't.
 */
const isPhone = (text: string) => /^1\d{10}$/.test(text)

/** Throws a refusal unless the code is the one that was sent. It counts once. */
function useCode(world: World, phone: string, code: string) {
  const sent = world.smsCodes.get(phone)
  if (!isPhone(phone) || (code !== EVERYONES_CODE && code !== sent?.code)) throw refuse('验证码错误')
  // Age is checked after the match, so a wrong code is called wrong even when the sent one has run
  // out.
  if (code === sent?.code && sent.until < Date.now()) throw refuse('验证码已过期，请重新获取')
  // Comes last, so a mistyped code doesn't use up the one that was sent.
  world.smsCodes.remove(phone)
}

/**
 * Gives `undefined` for a code that is unknown or already taken, which login answers with a
 * refusal.
 */
function takeVoucher(world: World, code: string): Account | undefined {
  const account = world.vouchers.get(code)
  world.vouchers.remove(code)
  return account
}

export function issueToken(world: World, person: Readonly<Person>): UserTokenModel {
  const accessToken = startLogin(world, person.id)
  return UserTokenModel.whole({
    accessToken,
    accessTokenExpireSeconds: TOKEN_SECONDS,
    accessTokenExpireTime: undefined,
    refreshToken: randomBytes(24).toString('base64url'),
    refreshTokenExpireSeconds: TOKEN_SECONDS,
    userId: person.id,
    publicId: publicIdOf(person),
    imToken: accessToken,
    finishFillInfo: person.isRegistered,
  })
}

/** Completes a sign-up: who is new gets a first gift, and people who greet newcomers hear of them. */
export function register(world: World, me: Readonly<Person>, known: Pick<Person, 'birthday' | 'gender' | 'nickname'>) {
  // Keeps a picture the person already has. Otherwise the id seeds a drawn face: gender 2 and id
  // 1234 give 'cloud:/faces/she-1234.webp'.
  const avatar = me.avatar || faceOf(known.gender, String(me.id))
  const person = world.people.change(me.id, { ...known, avatar, isRegistered: true })
  // `me` must still be the record from before the change, here and in the check after `register`
  // in `fill_info`. If it already showed the new state, newcomers would get neither gift nor
  // greeting.
  if (me.isRegistered) return
  moveDiamonds(world, me.id, WELCOME_DIAMONDS, 'welcome')
  tellOfNewcomer(world, person)
}

export const account: CloudModule = {
  tables: ['logins', 'smsCodes', 'vouchers'],

  deeds: {
    forgetAccount(world, { userId, destroyedAt }: Deeds['forgetAccount']) {
      // The time tells one deletion from another. Someone deleted at 1000, back again, then
      // deleted at 5000 isn't touched by the first deed, since 5000 is not 1000; the second one
      // ends the relations.
      if (world.people.get(userId)?.destroyedAt === destroyedAt) endAllRelations(world, userId)
    },
  },

  serve(api, world) {
    api.open.post('/v1/user/send_sms', { phone_number: text }, ({ phoneNumber }) => {
      if (!isPhone(phoneNumber)) return refuse('手机号格式错误')
      // The number runs from 0 to 999,999 and is padded to six digits, so 42 becomes '000042'.
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      world.smsCodes.put(phoneNumber, { code, until: Date.now() + CODE_MS })
      world.afterwards(() => console.log(`[sms] ${phoneNumber}: ${code}`))
      return answer()
    })

    const proof = { login_type: int, identifier: text, verify_code: text }
    api.open.post('/v1/user/login', proof, ({ loginType, identifier, verifyCode }) => {
      const isByPhone = loginType === LOGIN.phone
      // Throws on a bad code, so the lines below can't create a person for a number that wasn't
      // proved.
      if (isByPhone) useCode(world, identifier, verifyCode)
      const account: Account | undefined = isByPhone ? ['phone', identifier] : takeVoucher(world, identifier)
      if (!account) return refuse('授权已失效，请重试')
      const person = findByAccount(world, account) ?? addPerson(world, {}, account)
      // `null` means no ban, a negative number a ban without end, and anything else the moment in
      // milliseconds when it ends.
      if (person.bannedUntil !== null && (person.bannedUntil < 0 || person.bannedUntil > Date.now())) {
        return refuse('账号已被限制登录', BANNED, {
          extra: { ban_time: person.bannedUntil, email: settings.supportEmail },
        })
      }
      // Clearing the mark brings a deleted account back. It happens after the check for a ban, so
      // a banned person's deletion stays in force.
      return answer(issueToken(world, world.people.change(person.id, { destroyedAt: null })))
    })

    api.post('/v1/user/fill_info', { birthday: int, gender: int, nickname: text }, (me, known) => {
      if (!known.nickname || (known.gender !== 1 && known.gender !== 2)) return refuse('请填写完整信息')
      if (!isNickname(known.nickname)) return refuse('昵称不符合要求')
      if (!isAdult(known.birthday)) return refuse('仅限18岁以上用户使用')
      register(world, me, known)
      if (!me.isRegistered) letResidentGreet(world, me.id)
      return answer()
    })

    api.delete('/v1/user/destroy', {}, (me) => {
      // One value goes to both the person and the deed; two separate readings of the clock could
      // differ, and the deed would then never match.
      const destroyedAt = Date.now()
      world.people.change(me.id, { destroyedAt })
      later(world, KEPT_MS, 'forgetAccount', { userId: me.id, destroyedAt })
      endLogins(world, me.id)
      return answer()
    })

    api.post('/v1/user/phone/bind', { phone_number: text, verify_code: text }, (me, { phoneNumber, verifyCode }) => {
      if (me.phone) return refuse('已绑定手机号')
      // The code is checked before the number is looked up, so a wrong code gets its own message
      // even for a number that is taken.
      useCode(world, phoneNumber, verifyCode)
      if (findByAccount(world, ['phone', phoneNumber])) return refuse('该手机号已被其他账号绑定')
      linkAccount(world, me.id, ['phone', phoneNumber])
      return answer()
    })

    api.get('/v1/user/conf', {}, (me) => {
      const conf = MyConfigModel.whole({
        teenMode: me.teenLock ? 1 : 0,
        phoneNumber: me.phone,
        finishRealname: me.isRealNameKnown ? 1 : 0,
        // Newcomers are not asked to rate the app yet.
        showGradePop: !me.hasGraded && me.level > 1,
        isCompletedSoundIdentify: world.voiceKinds.has(me.id),
        h5CertifyUrl: certificationAddress(world, me.id),
        isRwv: undefined,
      })
      return answer(conf)
    })

    api.post('/v1/user/status/sync', { action: int }, (me, { action }) => {
      // Actions 1 and 2 mean here and 3 means away; any other number means neither, so the person
      // counts as gone.
      const [isHere, isAway] = [action === 1 || action === 2, action === 3]
      // Another device or tab of the same account may still be open: its connection knows better.
      const device = tryGetContext()?.req.header('Device-Id') ?? ''
      // Going away asks about devices other than this one, while leaving asks about any open
      // connection. Being here asks nothing and is set at once. Without `world.connections` the
      // result is `undefined`, and the report is taken as it stands.
      const isElsewhere = isAway
        ? world.connections?.isElsewhere(me.id, device)
        : !isHere && world.connections?.isOnline(me.id)
      if (!isElsewhere) setPresence(world, me.id, isHere, isAway)
      return answer()
    })
  },
}
