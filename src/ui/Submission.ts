import { Controller } from '../core/Controller'
import { reactive } from '../core/reactive'
import type { ApiResponse } from '../net/ApiResponse'
import { uploadThenSubmit } from './uploadThenSubmit'

class Attempt extends Controller {}

/**
 * Sends what a page has together with its files, and can be tried again. "Back" cancels the attempt and leaves the page
 * as it was. Files that arrived before an attempt failed are not uploaded again.
 */
export class Submission extends Controller {
  private readonly attempt = reactive<Attempt | null>(null)
  private readonly uploaded = new Map<string, string>()

  /** `failurePrefix` stands before the reason why an upload failed. */
  constructor(private failurePrefix?: string) {
    super()
  }

  get isSending(): boolean {
    return this.attempt.value !== null
  }

  /**
   * Uploads the files, and then calls `submit` with their addresses in the order of `paths`, and with the signal that
   * cancels its request. Null: it failed, and the person has been told, or it was cancelled.
   */
  async send<T>(
    paths: readonly string[],
    submit: (urls: readonly string[], signal: AbortSignal) => Promise<ApiResponse<T>>,
  ) {
    const attempt = this.own(new Attempt())
    this.attempt.value = attempt
    const files = paths.filter((path) => !this.uploaded.has(path))
    const answer = await uploadThenSubmit(attempt, {
      files,
      failurePrefix: this.failurePrefix,
      submit: (urls) => {
        for (const [at, url] of urls.entries()) this.uploaded.set(files[at]!, url)
        return submit(
          paths.map((path) => this.uploaded.get(path)!),
          attempt.signal,
        )
      },
    })
    this.end(attempt)
    return answer
  }

  /** False: nothing was being sent. */
  cancel(): boolean {
    const attempt = this.attempt.peek()
    if (attempt) this.end(attempt)
    return attempt !== null
  }

  private end(attempt: Attempt) {
    attempt.dispose()
    if (this.attempt.peek() === attempt) this.attempt.value = null
  }
}
