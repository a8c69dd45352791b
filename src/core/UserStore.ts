import type { DressConfigModel } from '../models/dress'
import type { FirstChargeProduct } from '../models/payment'
import type { MineConfigModel, MineInfoModel, MyConfigModel, UserTokenModel } from '../models/session'
import type { UserInfoModel, UserTagModel } from '../models/user'
import { deviceNow } from '../platform/serverClock'
import { Controller } from './Controller'
import { LocalStore } from './LocalStore'
import { OneShot } from './OneShot'
import { reactive } from './reactive'
import { provide } from './services'

declare module './services' {
  interface Services {
    UserStore: UserStore
  }
}

/** Stored so that the next start can show them at once; deleted when the login ends. */
const ACCOUNT_KEYS = ['user_token', 'mine_info', 'mine_config', 'balloon_config', 'is_voice_assessed'] as const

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

  /** `own` for everybody: what is handed in ends with this login. */
  keep = this.own.bind(this)
  /** `latest` for everybody: true until the same job begins anew, or the login ends. */
  startJob = this.latest.bind(this)
}

/** Who is signed in, and what is known of them. */
export class UserStore {
  readonly token = reactive<UserTokenModel | null>(null)
  readonly mineInfo = reactive<MineInfoModel | null>(null)
  /** The balance; null until it is known. */
  readonly diamonds = reactive<number | null>(null)
  readonly myConfig = reactive<MyConfigModel | null>(null)
  readonly mineConfig = reactive<MineConfigModel | null>(null)
  readonly dressConfig = reactive<DressConfigModel | null>(null)
  readonly userTags = reactive<readonly UserTagModel[] | null>(null)
  readonly firstChargeOffer = reactive<FirstChargeProduct | null>(null)
  /** Other people by their id. */
  readonly userCache = reactive<ReadonlyMap<number, UserInfoModel>>(new Map())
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
    this.token.value = token
  }

  cachedUserInfo(userId: number): UserInfoModel | null {
    return this.userCache.value.get(userId) ?? null
  }

  /** Remembers a user. Some endpoints leave out the voice card: then the known one stays. */
  cache(user: UserInfoModel) {
    const { soundCard = null } = this.userCache.peek().get(user.userId) ?? {}
    const whole = user.soundCard ? user : user.with({ soundCard })
    this.userCache.value = new Map(this.userCache.peek()).set(user.userId, whole)
  }

  /** Call after a change on the server. Does nothing while the rest is unknown. */
  changeMyConfig(changes: Partial<MyConfigModel>) {
    this.myConfig.value = this.myConfig.peek()?.with(changes) ?? null
  }

  changeMineInfo(changes: Partial<MineInfoModel>) {
    this.mineInfo.value = this.mineInfo.peek()?.with(changes) ?? null
  }

  /** Ends the login and forgets all of this account, so that the next one finds nothing. */
  clearSession() {
    // Another tab may have signed in anew meanwhile.
    const isStored = LocalStore.get('user_token')?.access_token === this.accessToken
    if (isStored || !this.accessToken) for (const key of ACCOUNT_KEYS) LocalStore.delete(key)
    this.session?.dispose()
    this.session = null
    const { token, mineInfo, diamonds, myConfig, mineConfig, firstChargeOffer } = this
    for (const value of [token, mineInfo, diamonds, myConfig, mineConfig, firstChargeOffer]) value.value = null
    this.userCache.value = new Map()
  }
}

export const nowInSeconds = () => Math.floor(deviceNow() / 1000)

export function provideUserStore(): UserStore {
  const store = new UserStore()
  provide('UserStore', store)
  return store
}
