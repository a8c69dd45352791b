import { masked } from '../models/fieldTypes'
import type { Breadcrumb, CrashClient } from '../platform/crash'
import type { FileLogger } from '../platform/fileLogger'
import { deviceNow } from '../platform/serverClock'

export const LogLevel = { debug: 2000, info: 3000, warning: 4000, error: 5000 } as const

/** The tag of the request log. Its lines stay out of the breadcrumbs, which get each request once, with its data. */
export const netLogTag = 'net'

const LEVELS: Record<number, { file: number; crumb: string }> = {
  [LogLevel.debug]: { file: 0, crumb: 'debug' },
  [LogLevel.info]: { file: 1, crumb: 'info' },
  [LogLevel.warning]: { file: 2, crumb: 'warning' },
  [LogLevel.error]: { file: 3, crumb: 'error' },
}

let crash: Pick<CrashClient, 'addBreadcrumb'> | null = null
let file: FileLogger | null = null

/** Sets who gets the lines. Earlier ones are not sent later. */
export function setLogReceivers(receivers: { crash?: typeof crash; file?: FileLogger | null }) {
  if (receivers.crash !== undefined) crash = receivers.crash
  if (receivers.file !== undefined) file = receivers.file
}

/** A function is called only if somebody takes the line: for texts that are costly to build. */
type Message = string | (() => string)

export const logDebug = (message: Message, tag?: string) => writeLog(message, LogLevel.debug, tag)
export const logInfo = (message: Message, tag?: string) => writeLog(message, LogLevel.info, tag)
export const logWarning = (message: Message, tag?: string) => writeLog(message, LogLevel.warning, tag)
export const logError = (message: Message, tag?: string) => writeLog(message, LogLevel.error, tag)

function writeLog(message: Message, level: number, tag?: string) {
  if (tag === netLogTag && !file) return
  const text = typeof message === 'string' ? message : message()
  addCrashBreadcrumb(text, level, tag)
  file?.write(LEVELS[level]?.file ?? 0, tag ? `[${tag}] ${text}` : text)
}

export function addCrashBreadcrumb(message: string, level: number, category?: string, data?: Breadcrumb['data']) {
  if (category === netLogTag && !data) return
  crash?.addBreadcrumb({
    message,
    level: LEVELS[level]?.crumb ?? 'info',
    timestamp: new Date(deviceNow()).toISOString(),
    ...(category && { category }),
    ...(data && { data: masked(data) as Breadcrumb['data'] }),
  })
}
