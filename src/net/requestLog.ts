import type { AxiosError, AxiosResponse, InternalAxiosRequestConfig } from 'axios'
import { addCrashBreadcrumb, LogLevel, logDebug, logError, netLogTag } from '../core/log'
import { readJson } from '../models/json'
import { print } from '../models/kinds'

const P = `[${netLogTag}]`

const startedAt = new WeakMap<object, number>()

export function noteRequest(request: InternalAxiosRequestConfig) {
  startedAt.set(request, Date.now())
}

// What was sent is a text by now, in which nothing could be masked.
const readSent = (data: unknown) => (typeof data === 'string' ? readJson(data) : data)

function describeRequest(request: InternalAxiosRequestConfig) {
  const query = request.params as Record<string, unknown> | undefined
  return [
    `${P}📤 REQUEST:`,
    `${P}  Method: ${request.method?.toUpperCase()}`,
    `${P}  Headers: ${print({ ...request.headers })}`,
    P + (request.data ? `  Data: ${print(readSent(request.data))}` : ''),
    P + (query && Object.keys(query).length > 0 ? `  Query Parameters: ${print(query)}` : ''),
    '',
  ]
}

const urlOf = (request: InternalAxiosRequestConfig) => `${request.baseURL ?? ''}${request.url}`
const ending = (request: object) => [
  `${P}  Duration: ${Date.now() - (startedAt.get(request) ?? Date.now())}ms`,
  `${P}${'='.repeat(40)}`,
  '',
]

function formatResponseLog(answer: AxiosResponse): string {
  return [
    `🌐${urlOf(answer.config)}🌐`,
    ...describeRequest(answer.config),
    `${P}📥 RESPONSE:`,
    `${P}  Status Code: ${answer.status}`,
    `${P}  Data: ${print(answer.data)}`,
    ...ending(answer.config),
  ].join('\n')
}

function formatErrorLog(failure: AxiosError): string {
  const request = failure.config!
  return [
    `${P}❌${urlOf(request)}❌`,
    ...describeRequest(request),
    `${P}❌ ERROR:`,
    `${P}  Status Code: ${failure.response?.status ?? null}`,
    `${P}  Error Type: ${failure.code}`,
    `${P}  Error Message: ${failure.message}`,
    P + (failure.response?.data ? `  Error Data: ${print(failure.response.data)}` : ''),
    ...ending(request),
  ].join('\n')
}

export function logAnswer(answer: AxiosResponse) {
  logDebug(() => formatResponseLog(answer), netLogTag)
  const data = { code: answer.status, data: answer.data }
  addCrashBreadcrumb(urlOf(answer.config), LogLevel.debug, netLogTag, data)
}

export function logFailure(failure: AxiosError) {
  logError(`onError: ${failure.code}`, netLogTag)
  if (!failure.config) return
  logError(() => formatErrorLog(failure), netLogTag)
  const data = { code: failure.response?.status, msg: failure.message }
  addCrashBreadcrumb(urlOf(failure.config), LogLevel.error, netLogTag, data)
}
