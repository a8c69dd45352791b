import type { DressConfigModel } from '../models/dress'
import type { FirstChargeProduct } from '../models/payment'
import type { MineConfigModel, MineInfoModel, MyConfigModel, UserTokenModel } from '../models/session'
import type { UserInfoModel, UserTagModel } from '../models/user'
import { deviceNow } from '../platform/serverClock'
import { adoptOldValues } from './adoptOldValues'
import { Controller } from './Controller'
import { LocalStore } from './LocalStore'
import { OneShot } from './OneShot'
import { reactive } from './reactive'
import { type DatedAnswer, dropOldAnswers, type ServerRecord, serverRecord, serverValue } from './serverValue'
import { provide } from './services'
import { endTrackingAccount, setTrackingAccount } from './tracking'

/** Who is signed in, and what is known of them. */
export class UserStore {
  readonly token = reactive<UserTokenModel | null>(null)
  readonly mineInfo = serverRecord<MineInfoModel>()
  /** The balance; null until it is known. */
  readonly diamonds = serverValue<number | null>(null)
  readonly myConfig = serverRecord<MyConfigModel>()
  readonly mineConfig = serverRecord<MineConfigModel>()
  readonly dressConfig = serverValue<DressConfigModel | null>(null)
  readonly userTags = serverValue<readonly UserTagModel[] | null>(null)
  readonly firstChargeOffer = serverValue<FirstChargeProduct | null>(null)
  private readonly people = new Map<number, ServerRecord<UserInfoModel>>()
  session: Session | null = null

  get accessToken(): string | null {
    return this.token.peek()?.accessToken ?? null
  }
  get isLoggedIn(): boolean {
    return this.token.value !== null
  }
  get userId(): number {
    return this.token.value?.userId ?? 0
  }

  /** Takes a new token from the server. When it expires is counted by this device's clock. */
  setToken(token: UserTokenModel) {
    this.clearSession() // who left a registration halfway signs in again without signing out
    this.restore(token.with({ accessTokenExpireTime: nowInSeconds() + token.accessTokenExpireSeconds }))
  }

  restore(token: UserTokenModel) {
    this.session?.dispose()
    this.session = new Session()
    // Before anybody who follows the login reads old values, or reports something.
    adoptOldValues(token.userId)
    setTrackingAccount(token.userId)
    this.token.value = token
  }

  /** Anybody, as they were last seen in this login; `value` is null until then. */
  person(userId: number): ServerRecord<UserInfoModel> {
    const person = this.people.get(userId) ?? serverRecord<UserInfoModel>()
    this.people.set(userId, person)
    return person
  }

  cachedUserInfo = (userId: number): UserInfoModel | null => this.person(userId).value

  /** Remembers whom the server has told of. Some endpoints leave out the voice card: then the known one stays. */
  takePerson = ({ data, askedAt }: DatedAnswer<UserInfoModel>) => {
    if (!data) return
    const person = this.person(data.userId)
    const { soundCard = null } = person.peek() ?? {}
    person.take({ data: data.soundCard ? data : data.with({ soundCard }), askedAt })
  }

  /** Ends the login and forgets all of this account, so that the next one finds nothing. */
  clearSession() {
    // Another tab may have signed in anew meanwhile.
    const isStored = LocalStore.get('user_token')?.access_token === this.accessToken
    if (isStored || !this.accessToken) for (const key of ACCOUNT_KEYS) LocalStore.delete(key)
    this.session?.dispose()
    this.session = null
    dropOldAnswers()
    this.token.value = null
    for (const value of [this.diamonds, this.firstChargeOffer]) value.change(null)
    for (const record of [this.mineInfo, this.myConfig, this.mineConfig, ...this.people.values()]) record.forget()
    this.people.clear()
    endTrackingAccount()
  }
}

declare module './services' {
  interface Services {
    UserStore: UserStore
  }
}

/** Stored so that the next start can show them at once; deleted when the login ends. */
const ACCOUNT_KEYS = [
  'user_token',
  'mine_info',
  'mine_config',
  'balloon_config',
  'is_voice_assessed',
  'chat_drafts',
] as const

/** One login, from the token to sign-out. Work checks `isClosed` after each wait, before it goes on. */
export class Session extends Controller {
  /** Settles once the services that depend on the account are up. */
  readonly postLogin = new OneShot()
  /** Settles once the user's own record has loaded. */
  readonly selfInfo = new OneShot()
  /** Settles once the tag catalogue has loaded; false when it could not be loaded. */
  readonly userTags = new OneShot<boolean>()
  /** How often each load was retried, by its name. */
  readonly retries = new Map<string, number>()
  isPostLoginStarted = false
  /** The person has deleted their account, and no answer has come. */
  mayBeDeleted = false

  /** `own` for everybody: what is handed in ends with this login. */
  keep = this.own.bind(this)
  /** `latest` for everybody: true until the same job begins anew, or the login ends. */
  startJob = this.latest.bind(this)
}

export const nowInSeconds = () => Math.floor(deviceNow() / 1000)

export function provideUserStore(): UserStore {
  const store = new UserStore()
  provide('UserStore', store)
  return store
}
