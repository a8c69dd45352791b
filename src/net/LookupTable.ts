import { reactive } from '../core/reactive'
import type { ApiResponse } from './ApiResponse'

const MAX_ATTEMPTS = 5

/**
 * A table that is the same for everybody, such as levels or kinds of relations, loaded once. When a view reads it while
 * it is missing, it loads, and the view is drawn again. After a few failures it gives up.
 */
export class LookupTable<T> {
  private readonly content = reactive<T | null>(null)
  private attempts = 0
  private isLoading = false

  constructor(private fetch: () => Promise<ApiResponse<T>>) {}

  /** For views. Null until it has loaded. */
  get value(): T | null {
    const content = this.content.value
    if (!content && !this.isLoading && this.attempts < MAX_ATTEMPTS) {
      this.attempts++
      void this.load()
    }
    return content
  }

  load = async (): Promise<T | null> => {
    if (this.isLoading || this.content.peek()) return this.content.peek()
    this.isLoading = true
    const { data } = await this.fetch()
    this.isLoading = false
    if (data) this.content.value = data
    return data
  }
}
