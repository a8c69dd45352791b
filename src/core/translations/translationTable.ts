import type { Translations } from '.'
import { account } from './account'
import { app } from './app'

export const translationTable: Translations = { ...app, ...account }
