/*
 * Signs people in and looks after their session, profile and phone number. A login request becomes
 * a Proof, the Proof finds or adds a person, and issueToken notes the new token in world.logins,
 * where endLogins later removes it. Routes that are given `login` act on the person they get as
 * `me` and change that record in place. The seed has to run first, because the routes read and
 * write its records without checking that they exist.
 */
import { randomBytes, randomInt } from 'node:crypto'
import settings from '../settings.json'
import { MyConfigModel, UserTokenModel } from '../src/models/session'
import { certificationAddress } from './certification'
import { faceOf } from './faces'
import { answer, type Json, refuse, type Subject, signedIn } from './http'
import { addPerson, isAdult, type Person, publicIdOf } from './people'
import type { World } from './World'

/** Who someone is, by the word of the carrier or of WeChat. */
interface Proof {
  /**
   * With a phone set, findAccount compares phones alone; weChatId decides only without one.
   */
  phone?: string
  weChatId?: string
}

declare module './World' {
  interface World {
    /** Who holds which token. */
    logins: Record<string, { userId: number }>
    /** Codes of the last minutes, by phone number. */
    smsCodes: Record<string, { code: string; until: number }>
    /** What the carrier and WeChat vouch for. Each counts once. */
    vouchers: Record<string, Proof>
  }
}

const BANNED = 6050
const TOKEN_SECONDS = 90 * 24 * 3600
const CODE_MS = 5 * 60_000
const KEPT_MS = 30 * 24 * 3600 * 1000
/** Signs in any number, so that nobody has to look for a code. */
export const EVERYONES_CODE = '123456'

const LOGIN = { phone: 1, oneClick: 5, weChat: 6 }

/**
 * Eleven digits, the first a 1: 13700000001 passes, 8613700000001 does not.
 */
const isPhone = (text: string) => /^1\d{10}$/.test(text)

/** A code counts once. */
function isRightCode(world: World, phone: string, code: unknown): boolean {
  // The shape is tested before the code, so even EVERYONES_CODE fails for a text that is no phone
  // number.
  if (!isPhone(phone)) return false
  const sent = world.smsCodes[phone]
  const isRight = code === EVERYONES_CODE || (sent !== undefined && sent.code === code && sent.until > Date.now())
  // A wrong try leaves the sent code usable until its time is over. EVERYONES_CODE also uses up a
  // code that was sent.
  if (isRight) delete world.smsCodes[phone]
  return isRight
}

/**
 * Gives a Proof, or the words of a refusal as a string; the login route tells them apart by
 * typeof. Login types other than 1 are looked up as vouchers, so 5 and 6 take the same path.
 */
function proofOf(world: World, body: Json): Proof | string {
  const identifier = String(body.identifier ?? '')
  if (body.login_type === LOGIN.phone) {
    return isRightCode(world, identifier, body.verify_code) ? { phone: identifier } : '验证码错误'
  }
  const voucher = world.vouchers[identifier]
  // Removed before anything else can fail: the same identifier finds nothing the second time and
  // gets the refusal.
  delete world.vouchers[identifier]
  return voucher ?? '授权已失效，请重试'
}

/**
 * For 30 days after its destruction an account can still be found, and a login brings it back.
 * Later findAccount passes over it, so the same phone or WeChat id leads to a new person.
 */
const isGone = (person: Person) => person.destroyedAt !== null && Date.now() - person.destroyedAt > KEPT_MS

const findAccount = (world: World, proof: Proof) =>
  Object.values(world.people).find(
    (person) => (proof.phone ? person.phone === proof.phone : person.weChatId === proof.weChatId) && !isGone(person),
  )

function issueToken(world: World, person: Person): UserTokenModel {
  const accessToken = randomBytes(24).toString('base64url')
  // Earlier tokens stay, so one person can be signed in on several devices.
  world.logins[accessToken] = { userId: person.id }
  return UserTokenModel.of({
    accessToken,
    accessTokenExpireSeconds: TOKEN_SECONDS,
    refreshToken: randomBytes(24).toString('base64url'),
    refreshTokenExpireSeconds: TOKEN_SECONDS,
    userId: person.id,
    publicId: publicIdOf(person),
    imToken: accessToken,
    finishFillInfo: person.isRegistered,
  })
}

export function endLogins(world: World, userId: number) {
  // Object.entries makes its list before the loop starts, so deleting on the way skips nothing.
  for (const [token, login] of Object.entries(world.logins)) if (login.userId === userId) delete world.logins[token]
}

export const account: Subject = {
  seed(world) {
    Object.assign(world, { logins: {}, smsCodes: {}, vouchers: {}, certificationTickets: {} })
  },

  serve(api, world) {
    const login = signedIn(world)

    api.post('/v1/user/send_sms', (c) => {
      const phone = String(c.get('body').phone_number ?? '')
      if (!isPhone(phone)) return refuse('手机号格式错误')
      // randomInt leaves out its upper bound, which gives 0 to 999999; 42 is sent as 000042. A new
      // code replaces the one before it for that number.
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      world.smsCodes[phone] = { code, until: Date.now() + CODE_MS }
      console.log(`[sms] ${phone}: ${code}`)
      return answer()
    })

    api.post('/v1/user/login', (c) => {
      const proof = proofOf(world, c.get('body'))
      if (typeof proof === 'string') return refuse(proof)
      const person = findAccount(world, proof) ?? addPerson(world, proof)
      // Null means no ban, a negative number a ban for good, anything else the millisecond at
      // which it ends. This stands before destroyedAt is cleared, so a banned person's login does
      // not revive a destroyed account.
      if (person.bannedUntil !== null && (person.bannedUntil < 0 || person.bannedUntil > Date.now())) {
        return refuse('账号已被限制登录', BANNED, {
          extra: { ban_time: person.bannedUntil, email: settings.supportEmail },
        })
      }
      person.destroyedAt = null
      return answer(issueToken(world, person))
    })

    api.post('/v1/user/fill_info', login, (c) => {
      const { birthday, gender, nickname } = c.get('body')
      const me = c.get('me')
      if (!nickname || (gender !== 1 && gender !== 2)) return refuse('请填写完整信息')
      if (!isAdult(birthday)) return refuse('仅限18岁以上用户使用')
      // A balance of 0 becomes 100, one of 30 stays 30.
      Object.assign(me, { birthday, gender, nickname, isRegistered: true, diamonds: me.diamonds || 100 })
      me.avatar ||= faceOf(gender, String(me.id))
      return answer()
    })

    api.delete('/v1/user/destroy', login, (c) => {
      c.get('me').destroyedAt = Date.now()
      // This ends the token of the request too. The person's record stays, as a later login may
      // need it.
      endLogins(world, c.get('me').id)
      return answer()
    })

    api.post('/v1/user/phone/bind', login, (c) => {
      const me = c.get('me')
      // A missing number turns into the text "undefined", which isRightCode refuses for its shape.
      const phone = String(c.get('body').phone_number)
      if (me.phone) return refuse('已绑定手机号')
      // The code is used up before the number is looked up: after the refusal in the next step, a
      // code that was sent is gone and a new one is needed.
      if (!isRightCode(world, phone, c.get('body').verify_code)) return refuse('验证码错误')
      if (findAccount(world, { phone })) return refuse('该手机号已被其他账号绑定')
      me.phone = phone
      return answer()
    })

    api.get('/v1/user/conf', login, (c) => {
      const me = c.get('me')
      // Reading this can also write: certificationAddress makes a ticket for a person who has
      // none.
      const conf = MyConfigModel.of({
        teenMode: me.teenLock ? 1 : 0,
        phoneNumber: me.phone,
        finishRealname: me.isRealNameKnown ? 1 : 0,
        showGradePop: !me.hasGraded,
        h5CertifyUrl: certificationAddress(world, me.id),
      })
      return answer(conf)
    })

    api.post('/v1/user/status/sync', login, (c) => {
      const { action } = c.get('body')
      // Both flags are set each time, so they never hold together after this: 1 or 2 gives online,
      // 3 gives away, and any other action clears both.
      Object.assign(c.get('me'), { isOnline: action === 1 || action === 2, isAway: action === 3 })
      return answer()
    })
  },
}
