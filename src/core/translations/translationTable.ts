/*
 * Merges the wordings of the separate files into one table, so that a text can be looked up
 * without knowing which part of the app it belongs to. It also passes on `countIn`, so one import
 * of this module brings both.
 */
import type { Translations } from '.'
import { account } from './account'
import { app } from './app'
import { changes } from './changes'
import { develop } from './develop'
import { feedback } from './feedback'
import { gift } from './gift'
import { home } from './home'
import { im } from './im'
import { kit } from './kit'
import { luckyTree } from './luckyTree'
import { media } from './media'
import { mine } from './mine'
import { mission } from './mission'
import { moment } from './moment'
import { net } from './net'
import { personal } from './personal'
import { profile } from './profile'
import { relation } from './relation'
import { relationLetters } from './relationLetters'
import { room } from './room'
import { roomSettings } from './roomSettings'
import { teenager } from './teenager'
import { wallet } from './wallet'
import { web } from './web'

export { countIn } from './counted'

/**
 * Where two files hold the same key, the later spread wins: 福利中心 comes from `mission`, not from
 * `mine`. The order makes no difference as long as both read the same, which a test checks.
 */
export const translationTable = {
  ...app,
  ...account,
  ...changes,
  ...develop,
  ...gift,
  ...home,
  ...im,
  ...kit,
  ...feedback,
  ...luckyTree,
  ...media,
  ...mine,
  ...mission,
  ...moment,
  ...net,
  ...personal,
  ...profile,
  ...relation,
  ...relationLetters,
  ...room,
  ...roomSettings,
  ...teenager,
  ...wallet,
  ...web,
} satisfies Translations
