import { tr } from '../core/translations'
import { formatDurationMinutes } from './formatDurationMinutes'

/** For who was put out. The last minute counts as a whole one. */
export const banText = (minutes: number) =>
  tr('你已被踢出，剩余') + formatDurationMinutes(Math.max(1, Math.floor(minutes))) + tr('解封')
