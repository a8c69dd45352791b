import { tr } from '../core/translations'
import { formatDurationMinutes } from './formatDurationMinutes'

/** Tells somebody who was kicked out how long the ban still lasts, at least one minute. */
export const banText = (minutes: number) =>
  tr('你已被踢出，剩余') + formatDurationMinutes(Math.max(1, Math.floor(minutes))) + tr('解封')
