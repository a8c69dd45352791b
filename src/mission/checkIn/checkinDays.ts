import { CheckinInfo, type SigningModel } from '../../models/mission'

export type CheckinDayState = 'signed' | 'today' | 'unsigned'

/** Always seven days: those that the server leaves out are filled in. */
export const buildCheckinDays = (signing: SigningModel | null): CheckinInfo[] =>
  Array.from({ length: 7 }, (_, at) => {
    const told = signing?.checkinInfos.findLast(({ day }) => day === at + 1)
    return told ?? CheckinInfo.of({ day: at + 1 })
  })

export function checkinDayState(signing: SigningModel | null, day: number): CheckinDayState {
  if (!signing) return 'unsigned'
  if (day === signing.todayCheckinDay) return signing.todayFinished ? 'signed' : 'today'
  // The days in a row may go back beyond this week.
  return day < signing.todayCheckinDay && signing.continuousDays >= day ? 'signed' : 'unsigned'
}
