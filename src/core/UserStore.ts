import type { DressConfigModel } from '../models/dress'
import type { FirstChargeProduct } from '../models/payment'
import type { MineConfigModel, MineInfoModel, MyConfigModel, UserTokenModel } from '../models/session'
import type { UserInfoModel, UserTagModel } from '../models/user'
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

/** What the next start shows at once: the end of the login takes it along. */
const ACCOUNT_KEYS = ['user_token', 'mine_info', 'mine_config', 'balloon_config', 'is_voice_assessed'] as const

/** One login, from the token's arrival to its end. Work that waited asks `isClosed` before it goes on. */
export class Session extends Controller {
  /** Settles once the services that depend on the account are up. */
  readonly postLogin = new OneShot()
  /** Settles with the first own record. */
  readonly selfInfo = new OneShot()
  /** Settles with the tag catalogue, or without it when it could not be had. */
  readonly userTags = new OneShot<boolean>()
  /** How often each of the loads was repeated. */
  readonly retries = new Map<string, number>()
  isPostLoginStarted = false

  /** What lives as long as this login. */
  keep = this.own.bind(this)
  /** True until a newer round of the job begins, or the login ends. */
  round = this.latest.bind(this)
}

/** Who is signed in, and what is known of them. */
export class UserStore {
  readonly token = reactive<UserTokenModel | null>(null)
  readonly mineInfo = reactive<MineInfoModel | null>(null)
  /** What they have to spend; null until it is known. */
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

  /** Takes a token that has just arrived; its end is told by this device's clock. */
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

  /** A record that was asked for without its voice card keeps the one that is known. */
  cache(user: UserInfoModel) {
    const { soundCard = null } = this.userCache.peek().get(user.userId) ?? {}
    const whole = user.soundCard ? user : user.with({ soundCard })
    this.userCache.value = new Map(this.userCache.peek()).set(user.userId, whole)
  }

  /** Takes over what has just been changed on the server, where the rest is known. */
  changeMyConfig(changes: Partial<MyConfigModel>) {
    this.myConfig.value = this.myConfig.peek()?.with(changes) ?? null
  }

  changeMineInfo(changes: Partial<MineInfoModel>) {
    this.mineInfo.value = this.mineInfo.peek()?.with(changes) ?? null
  }

  /** Nothing of this account is left for the next. */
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

export const nowInSeconds = () => Math.floor(Date.now() / 1000)

export function provideUserStore(): UserStore {
  const store = new UserStore()
  provide('UserStore', store)
  return store
}
