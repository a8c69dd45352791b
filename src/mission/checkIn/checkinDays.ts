import { CheckinInfo, type SigningModel } from '../../models/mission'

export type CheckinDayState = 'signed' | 'today' | 'unsigned'

/** Always seven days: those that the server leaves out are filled in. */
export const buildCheckinDays = (info: SigningModel): CheckinInfo[] =>
  Array.from({ length: 7 }, (_, at) => {
    const told = info.checkinInfos.findLast(({ day }) => day === at + 1)
    return told ?? CheckinInfo.of({ day: at + 1 })
  })

export function checkinDayState(info: SigningModel, day: number): CheckinDayState {
  if (day === info.todayCheckinDay) return info.todayFinished ? 'signed' : 'today'
  // The days in a row may go back beyond this week.
  return day < info.todayCheckinDay && info.continuousDays >= day ? 'signed' : 'unsigned'
}
