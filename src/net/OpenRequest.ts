import { OneShot } from '../core/OneShot'
import { isReachable, isServerThere, reportNoAnswer, untilReachable } from '../core/reachability'
import { findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import { isObject } from '../models/fieldTypes'
import { untilTimeIsSure } from '../platform/serverClock'
import { ApiResponse } from './ApiResponse'
import type { RawAnswer, Request } from './client'
import { forgetRequest, type KeptRequest, keepRequest } from './KeptRequest'
import { tellLateAnswer } from './lateAnswers'
import { parseResponse } from './parseResponse'
import { commonHeaders } from './sign'

/** A change that has no answer yet. It is repeated with the same signature, so that the server does it only once. */
export class OpenRequest {
  /** It lies on this device, too. */
  isKept = this.options.wasSent
  private wasSent = this.options.wasSent
  private readonly answer = new OneShot<RawAnswer | null>()
  private waiting = 0
  /** The person has read that they will be told. */
  private isLate = false
  private isCancelled = false
  private isAsking = false
  private askSoon = () => {}
  private sending = new AbortController()

  constructor(
    readonly request: KeptRequest,
    private options: Options,
  ) {}

  get isOpen() {
    return !this.answer.isDone
  }

  /** Without an answer in time the result is `unclear`, and the request goes on. */
  async answerWithin(ms?: number, signal?: AbortSignal): Promise<RawAnswer> {
    const limit = new OneShot<'late' | 'cancelled'>()
    const timer = ms === undefined ? undefined : setTimeout(limit.complete, isOffline() ? OFFLINE_MS : ms, 'late')
    const cancel = () => limit.complete('cancelled')
    signal?.addEventListener('abort', cancel)
    if (signal?.aborted) cancel()
    this.waiting++
    this.isCancelled = false
    void this.ask()
    const answer = await Promise.race([this.answer.done, limit.done])
    this.waiting--
    clearTimeout(timer)
    signal?.removeEventListener('abort', cancel)
    if (answer === 'late' && !this.wasSent) {
      // Nothing is in doubt. Done later by itself, a gift or a deletion would surprise who has given it up.
      this.drop()
      return { failure: new ApiResponse({ status: 'networkError', message: tr('网络连接失败，请检查网络设置') }) }
    }
    if (answer === 'late') {
      this.isLate = true
      const failure = this.request.what
        ? new ApiResponse({ status: 'unclear', message: tr('还没有收到回应，有结果会告诉你') })
        : new ApiResponse({ status: 'timeout', message: tr('网络连接失败，请检查网络设置') })
      return {
        failure,
        later: (ending) => this.answerWithin(undefined, ending),
      }
    }
    if (answer === 'cancelled') this.cancel()
    else if (answer) return answer
    return { failure: new ApiResponse({ status: 'cancelled' }) }
  }

  /** It may have been done all the same: who asks for the same thing again gets its answer. */
  private cancel() {
    // Who has only waited for a late answer has cancelled nothing.
    if (this.waiting > 0 || this.isLate) return
    this.isCancelled = true
    this.sending.abort()
    this.forget()
  }

  /** Whether somebody waits for the answer, or has to be told. */
  private get isWanted() {
    return this.isOpen && (this.waiting > 0 || (this.request.what !== '' && !this.isCancelled))
  }

  /** Asks until there is an answer, also after the page has closed. A further call makes it hurry. */
  async ask() {
    if (this.isAsking) return this.askSoon()
    this.isAsking = true
    for (let pause = PAUSE_MS; ; pause *= 1.5) {
      if (this.request.isTooOld) await untilTimeIsSure()
      if (this.request.isTooOld) break
      const canArrive = this.wasSent || !seemsCutOff() || (await isServerThere())
      // While somebody else is signed in it rests.
      if (!this.isWanted || currentAccount() !== this.request.account) return void (this.isAsking = false)
      if (!canArrive) reportNoAnswer() // or nobody would hear when it can
      const answer = canArrive ? await this.send() : null
      if (answer && this.isWanted) return this.end(answer)
      const hurry = new Promise<void>((go) => (this.askSoon = go))
      await Promise.race([untilReachable(Math.min(pause, LONGEST_PAUSE_MS)), hurry])
    }
    this.end(null)
  }

  /** Null: the server has not answered. */
  private async send(): Promise<RawAnswer | null> {
    const { path, parameters, data, signature } = this.request
    const isFirst = !this.wasSent
    this.wasSent = true
    if (isFirst && this.options.outlivesApp) {
      keepRequest(this.request)
      this.isKept = true
    }
    this.sending = new AbortController()
    const answer = await this.options.send({
      method: this.request.method as Request['method'],
      path,
      parameters,
      data: data ?? undefined,
      headers: { ...commonHeaders(), ...(signature as Record<string, string>) },
      signal: this.sending.signal,
    })
    // An expired login says nothing of what was done before.
    const isOutcome = isFromServer(answer) && (isFirst || statusOf(answer) !== LOGIN_EXPIRED)
    return isOutcome ? answer : null
  }

  private end(answer: RawAnswer | null) {
    const what = this.request.what as AppText | ''
    // Somebody else is signed in: it stays on this device, and is told once its own person is back.
    const isTheirs = what !== '' && currentAccount() !== this.request.account
    const isUntold = !isTheirs && this.forget() && (this.isLate || this.waiting === 0)
    this.answer.complete(answer)
    if (isUntold && what) tellLateAnswer(what, answer && outcomeOf(answer))
  }

  /** Ends it without a word: the person has decided otherwise. */
  drop() {
    this.sending.abort()
    this.forget()
    this.answer.complete(null)
  }

  /** False: another tab has had its answer, and has told the person. */
  private forget(): boolean {
    const isFirst = !this.isKept || forgetRequest(this.request)
    this.isKept = false
    return isFirst
  }
}

/** The pause before the first retry. Each further one is longer by half. */
const PAUSE_MS = 300
const LONGEST_PAUSE_MS = 10_000
/** Who has no network learns soon that there is no answer yet. */
const OFFLINE_MS = 1000
const LOGIN_EXPIRED = 401

/** Whose login it is; 0: nobody is signed in. */
export const currentAccount = () => findOrNull('UserStore')?.token.peek()?.userId ?? 0
const isOffline = () => findOrNull('NetworkManager')?.isConnected === false
const seemsCutOff = () => isOffline() || !isReachable.peek()

interface Options {
  send: (request: Request) => Promise<RawAnswer>
  /** Once it is sent it lies on this device, too, and outlives the page. */
  outlivesApp: boolean
  /** It comes from this device's store: the server may know it already. */
  wasSent: boolean
}

const bodyOf = (answer: RawAnswer) => ('body' in answer ? answer.body : answer.failure.rawData)
const statusOf = (answer: RawAnswer) => {
  const body = bodyOf(answer)
  return isObject(body) ? (body.status ?? body.code) : null
}

/** Gateways and public networks answer as well. What they say tells nothing of what our server has done. */
const isFromServer = (answer: RawAnswer) =>
  Number.isInteger(statusOf(answer)) && !('failure' in answer && (answer.httpStatus ?? 0) >= 500)

const outcomeOf = (answer: RawAnswer) =>
  'body' in answer
    ? parseResponse(answer.body, { type: { none: null, read: (json) => json }, whenAbsent: null })
    : answer.failure
