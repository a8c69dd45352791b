/*
 * Writes a finished request to the log as one multi-line text and adds a crash breadcrumb for it.
 * A success and a failure share the request block at the top and the closing lines with the
 * duration; the part between them differs.
 */
import { addCrashBreadcrumb, LogLevel, logDebug, logError, netLogTag } from '../core/log'
import { print } from '../models/fieldTypes'
import type { HttpAnswer, RequestFailure } from '../platform/http'
import type { SentRequest } from './client'

/** Begins each line. */
const P = `[${netLogTag}]`

function describeRequest({ method, headers, data, parameters }: SentRequest) {
  // Missing data or an empty query leaves a line with the bare prefix, so the block keeps its
  // number of lines.
  return [
    `${P}📤 REQUEST:`,
    `${P}  Method: ${method.toUpperCase()}`,
    `${P}  Headers: ${print(headers)}`,
    P + (data ? `  Data: ${print(data)}` : ''),
    P + (parameters && Object.keys(parameters).length > 0 ? `  Query Parameters: ${print(parameters)}` : ''),
    '',
  ]
}

/**
 * The duration runs until this text is built, and `startedAt` has to come from `performance.now()`
 * too.
 */
const ending = ({ startedAt }: SentRequest) => [
  `${P}  Duration: ${Math.round(performance.now() - startedAt)}ms`,
  `${P}${'='.repeat(40)}`,
  '',
]

const formatResponseLog = (request: SentRequest, answer: HttpAnswer) =>
  [
    `🌐${request.address}🌐`,
    ...describeRequest(request),
    `${P}📥 RESPONSE:`,
    `${P}  Status Code: ${answer.status}`,
    `${P}  Data: ${print(answer.data)}`,
    ...ending(request),
  ].join('\n')

/**
 * After a time-out or a lost connection there is no `answer`: the status then prints as `null`.
 */
const formatErrorLog = (request: SentRequest, { kind, message, answer }: RequestFailure) =>
  [
    `${P}❌${request.address}❌`,
    ...describeRequest(request),
    `${P}❌ ERROR:`,
    `${P}  Status Code: ${answer?.status ?? null}`,
    `${P}  Error Type: ${kind}`,
    `${P}  Error Message: ${message}`,
    P + (answer?.data ? `  Error Data: ${print(answer.data)}` : ''),
    ...ending(request),
  ].join('\n')

/** Writes a request and its answer to the log, and adds them to the steps before a crash. */
export function logAnswer(request: SentRequest, answer: HttpAnswer) {
  // Passed as a function, so printing a large body waits until the logger calls for it.
  logDebug(() => formatResponseLog(request, answer), netLogTag)
  addCrashBreadcrumb(request.address, LogLevel.debug, netLogTag, { code: answer.status, data: answer.data })
}

export function logFailure(request: SentRequest, failure: RequestFailure) {
  logError(`onError: ${failure.kind}`, netLogTag)
  logError(() => formatErrorLog(request, failure), netLogTag)
  const data = { code: failure.answer?.status, msg: failure.message }
  addCrashBreadcrumb(request.address, LogLevel.error, netLogTag, data)
}
