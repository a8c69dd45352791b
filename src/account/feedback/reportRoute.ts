import type { RouteName } from '../../core/navigation'

/** What can be reported, and its number for the server. */
export const ReportType = { user: 1, room: 2, photo: 3, moment: 4, comment: 5, balloon: 6 } as const

/** Where something is reported: `navigateTo(reportRoute('moment', 5))`. */
export const reportRoute = (type: keyof typeof ReportType, id: number): RouteName =>
  `/report?type=${ReportType[type]}&id=${id}`
