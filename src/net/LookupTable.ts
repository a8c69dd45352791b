import { reactive } from '../core/reactive'
import type { ApiResponse } from './ApiResponse'

const MAX_ATTEMPTS = 5

/**
 * What the server decides once for everybody: levels, kinds of relations. A view that finds it missing asks for it
 * again, a few times in the app's life, and is drawn when it comes.
 */
export class LookupTable<T> {
  private readonly content = reactive<T | null>(null)
  private attempts = 0
  private isLoading = false

  constructor(private fetch: () => Promise<ApiResponse<T>>) {}

  /** For views. */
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
