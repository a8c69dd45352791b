import { OneShot } from '../core/OneShot'
import { askAgain, isReachable, isServerThere, reportNoAnswer, untilReachable } from '../core/reachability'
import { findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import { isObject } from '../models/fieldTypes'
import { onAbort } from '../platform/onAbort'
import { untilTimeIsSure } from '../platform/serverClock'
import { ApiResponse } from './ApiResponse'
import type { RawAnswer, Request } from './client'
import { forgetRequest, type KeptRequest, keepRequest } from './KeptRequest'
import { tellLateAnswer, unconfirmedText } from './lateAnswers'
import { parseResponse } from './parseResponse'
import { commonHeaders } from './sign'

/**
 * A change that has no answer yet. If the server knows it again by its signature it is repeated, and done only once. Any
 * other server is asked once.
 */
export class OpenRequest {
  /** It lies on this device, too. */
  isKept = this.options.wasSent
  private wasSent = this.options.wasSent
  private readonly answer = new OneShot<RawAnswer | null>()
  private waiting = 0
  /** The person has read that they will be told. */
  private isLate = false
  private isCancelled = false
  /** It was done when nobody waited for it any more: the answer is for whoever asks for the same thing again. */
  private isUnheard = false
  /** In place of an answer, once none is awaited any more. */
  private readonly none = {
    failure: new ApiResponse({
      status: 'unclear',
      message: this.request.what ? unconfirmedText(this.request.what as AppText) : tr(NO_NETWORK),
    }),
  }
  private isAsking = false
  private askSoon = () => {}
  private sending = new AbortController()

  constructor(
    readonly request: KeptRequest,
    private options: Options,
  ) {}

  get isOpen() {
    return !this.answer.isDone || this.isUnheard
  }

  /** Without an answer in time the result is `unclear`, and the request goes on. */
  async answerWithin(ms?: number, signal?: AbortSignal): Promise<RawAnswer> {
    const limit = new OneShot<'late' | 'cancelled'>()
    const timer = ms === undefined ? undefined : setTimeout(limit.complete, isOffline() ? OFFLINE_MS : ms, 'late')
    const cancel = () => limit.complete('cancelled')
    const unlink = onAbort(signal, cancel)
    this.waiting++
    this.isCancelled = false
    void this.ask()
    const answer = await Promise.race([this.answer.done, limit.done])
    this.waiting--
    this.isUnheard = false
    clearTimeout(timer)
    unlink()
    if (answer === 'late' && !this.wasSent) {
      // Nothing is in doubt. Done later by itself, a gift or a deletion would surprise who has given it up.
      this.drop()
      return { failure: new ApiResponse({ status: 'networkError', message: tr(NO_NETWORK) }) }
    }
    const isTold = this.request.what !== ''
    if (answer === 'late') {
      this.isLate = true
      // The app may be closed before there is an answer: then the next start says that it could not be confirmed.
      if (isTold && !this.isKept) keepRequest(this.request.asMemory)
      return {
        // A login, a draw and the like have just failed: whoever asks again waits for the same answer.
        failure: isTold
          ? new ApiResponse({ status: 'unclear', message: tr('还没有收到回应，有结果会告诉你') })
          : new ApiResponse({ status: 'timeout', message: tr(NO_NETWORK) }),
        later: (ending) => this.answerWithin(undefined, ending),
      }
    }
    if (answer === 'cancelled') this.cancel()
    // Who has waited on for a login has read that there is no answer.
    else if (answer && (answer !== this.none || isTold || ms !== undefined)) return answer
    return { failure: new ApiResponse({ status: 'cancelled' }) }
  }

  /** It may have been done all the same: who asks for the same thing again gets its answer. */
  private cancel() {
    // Who has only waited for a late answer has cancelled nothing.
    if (this.waiting > 0 || this.isLate) return
    this.isCancelled = true
    if (this.options.isRepeated()) this.sending.abort()
    this.forget()
  }

  /** Whether somebody waits for the answer, or has to be told. */
  private get isWanted() {
    return !this.answer.isDone && (this.waiting > 0 || (this.request.what !== '' && !this.isCancelled))
  }

  /** It must not be sent again: the server would do it twice. */
  private get isOver() {
    return this.request.isTooOld || this.request.isMemory || (this.wasSent && !this.options.isRepeated())
  }

  /**
   * Asks until there is an answer, also after the page has closed, or until it may be repeated no more. A further call
   * makes it hurry.
   */
  async ask() {
    if (this.answer.isDone) return
    if (this.isAsking) return this.askSoon()
    this.isAsking = true
    for (let pause = PAUSE_MS; ; pause *= 1.5) {
      if (this.request.isTooOld) await untilTimeIsSure()
      if (this.isOver) break
      // Since the last answer another server may have come, which would do it twice: before a repeat it is asked.
      const canArrive = (!this.wasSent && !seemsCutOff()) || (await isServerThere())
      if (this.isOver) break
      // While somebody else is signed in it rests.
      if (!this.isWanted || currentAccount() !== this.request.account) return void (this.isAsking = false)
      if (!canArrive) reportNoAnswer() // or nobody would hear when it can
      const answer = canArrive ? await this.send() : null
      if (answer && (this.isWanted || !this.options.isRepeated())) return this.end(answer)
      const hurry = new Promise<void>((go) => (this.askSoon = go))
      await Promise.race([untilReachable(Math.min(pause, LONGEST_PAUSE_MS)), hurry])
    }
    this.end(null)
  }

  /** Null: the server has not answered. */
  private async send(): Promise<RawAnswer | null> {
    const { path, parameters, data, signature } = this.request
    const isFirst = !this.wasSent
    const isRepeated = this.options.isRepeated()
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
      isSentOnce: !isRepeated,
    })
    if (!isRepeated) return 'body' in answer || answer.refusedWith ? answer : null
    // A broken server may have done it, and an expired login says nothing of what was done before.
    const isOutcome = 'body' in answer || (answer.refusedWith ?? BROKEN) < BROKEN
    return isOutcome && (isFirst || statusOf(answer) !== LOGIN_EXPIRED) ? answer : null
  }

  private end(answer: RawAnswer | null) {
    if (this.answer.isDone) return
    const what = this.request.what as AppText | ''
    const isHeard = this.waiting > 0 && !this.isLate && currentAccount() === this.request.account
    const isUntold = !this.isCancelled && this.forget() && !isHeard
    const outcome = answer && sureOutcomeOf(answer)
    // Pages may show what was true before it.
    if (isUntold || !outcome) askAgain()
    this.isUnheard = !!outcome?.isSuccess && this.waiting === 0 && (!what || this.isCancelled)
    this.answer.complete(answer ?? this.none)
    if (isUntold && what) tellLateAnswer(this.request, outcome)
  }

  /** Ends it without a word: the person has decided otherwise. */
  drop() {
    this.isUnheard = false
    this.sending.abort()
    this.forget()
    this.answer.complete(null)
  }

  /** False: another tab has had its answer, and has told the person. */
  private forget(): boolean {
    const wasThere = forgetRequest(this.request)
    const isFirst = !this.isKept || wasThere
    this.isKept = false
    return isFirst
  }
}

/** The pause before the first retry. Each further one is longer by half. */
const PAUSE_MS = 300
const LONGEST_PAUSE_MS = 10_000
/** Who has no network learns soon that there is no answer yet. */
const OFFLINE_MS = 1000
const NO_NETWORK = '网络连接失败，请检查网络设置'
const LOGIN_EXPIRED = 401
const BROKEN = 500

/** Whose login it is; 0: nobody is signed in. */
export const currentAccount = () => findOrNull('UserStore')?.token.peek()?.userId ?? 0
const isOffline = () => findOrNull('NetworkManager')?.isConnected === false
const seemsCutOff = () => isOffline() || !isReachable.peek()

interface Options {
  send: (request: Request) => Promise<RawAnswer>
  /** Whether the server knows it again, and does it once however often it comes. */
  isRepeated: () => boolean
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

/** Null: it may have been done or not, as when the server has broken down over it, or its answer can't be read. */
function sureOutcomeOf(answer: RawAnswer): ApiResponse<unknown> | null {
  if ('failure' in answer) return (answer.refusedWith ?? BROKEN) < BROKEN ? answer.failure : null
  const outcome = parseResponse(answer.body, { type: { none: null, read: (json) => json }, whenAbsent: null })
  return outcome.status === 'parseError' ? null : outcome
}
