/*
 * The one-tap login text in English and Japanese, under its Chinese wording.
 */
import type { Translations } from '.'

export const account: Translations = {
  一键登录: ['One-tap login', 'ワンタップログイン'],
}
