import { serverValue } from '../core/serverValue'
import type { ApiResponse } from './ApiResponse'

const MAX_ATTEMPTS = 5

/**
 * A table that is the same for everybody, such as levels or kinds of relations, loaded once. When a view reads it while
 * it is missing, it loads, and the view is drawn again. After a few failures it gives up.
 */
export class LookupTable<T> {
  private readonly content = serverValue<T | null>(null)
  private attempts = 0
  private loading: Promise<T | null> | null = null

  constructor(private fetch: () => Promise<ApiResponse<T>>) {}

  /** For views. Null until it has loaded. */
  get value(): T | null {
    const content = this.content.value
    if (!content && !this.loading && this.attempts < MAX_ATTEMPTS) {
      this.attempts++
      void this.load()
    }
    return content
  }

  /** Whoever calls it while the table is on its way waits for it, too. */
  load = async (): Promise<T | null> => {
    if (this.content.peek()) return this.content.peek()
    this.loading ??= this.ask()
    return this.loading
  }

  private async ask() {
    const { data } = await this.fetch()
    this.loading = null
    // It is the same for each login, so it may come from before one.
    if (data) this.content.change(data)
    return data
  }
}
