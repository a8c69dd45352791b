import { Controller } from '../core/Controller'
import { reactive } from '../core/reactive'
import type { ApiResponse } from '../net/ApiResponse'
import { uploadThenSubmit } from './uploadThenSubmit'

class Attempt extends Controller {}

/**
 * What a page sends together with files. "Back" gives up an attempt, and the page stays with all that was done. What
 * arrived before an attempt failed is not uploaded again.
 */
export class Submission extends Controller {
  private readonly attempt = reactive<Attempt | null>(null)
  private readonly arrived = new Map<string, string>()

  /** `trouble` stands before the reason why an upload failed. */
  constructor(private trouble?: string) {
    super()
  }

  get isOnItsWay(): boolean {
    return this.attempt.value !== null
  }

  /**
   * The answer is null when there is nothing more to do. `submit` gets the addresses in the order of `paths`, and the
   * signal that gives its request up.
   */
  async send<T>(
    paths: readonly string[],
    submit: (urls: readonly string[], signal: AbortSignal) => Promise<ApiResponse<T>>,
  ) {
    const attempt = this.own(new Attempt())
    this.attempt.value = attempt
    const files = paths.filter((path) => !this.arrived.has(path))
    const answer = await uploadThenSubmit(attempt, {
      files,
      trouble: this.trouble,
      submit: (urls) => {
        for (const [at, url] of urls.entries()) this.arrived.set(files[at]!, url)
        return submit(
          paths.map((path) => this.arrived.get(path)!),
          attempt.signal,
        )
      },
    })
    this.end(attempt)
    return answer
  }

  /** False: there was nothing to give up. */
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
