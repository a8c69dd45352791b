import { serverValue } from '../core/serverValue'
import type { ApiResponse } from './ApiResponse'
import { shareAnswer } from './shareAnswer'
import { Tries } from './Tries'

const MOST_FAILURES = 5

/**
 * A table that is the same for everybody, such as levels or kinds of relations, loaded once. When a view reads it while
 * it is missing, it loads, and the view is drawn again. After a few failures it gives up, until the network is back.
 */
export class LookupTable<T> {
  private readonly content = serverValue<T | null>(null)
  /** Why it is missing, once it could not be loaded. */
  readonly failure = serverValue<ApiResponse<T> | null>(null)
  private readonly tries = new Tries(MOST_FAILURES)

  constructor(private fetch: () => Promise<ApiResponse<T>>) {}

  /** For views. Null until it has loaded. */
  get value(): T | null {
    const content = this.content.value
    if (!content && this.tries.areLeft) void this.load()
    return content
  }

  /** Whoever calls it while the table is on its way waits for it, too. */
  load = async (): Promise<T | null> => this.content.peek() ?? this.ask()

  private ask = shareAnswer(async () => {
    const answer = await this.fetch()
    const { data } = answer
    // It is the same for each login, so it may come from before one.
    if (data) this.content.change(data)
    else this.tries.use()
    this.failure.change(data ? null : answer)
    return data
  })
}
