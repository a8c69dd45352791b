import { ImMessage } from '../../models/im'
import { readJson, writeJson } from '../../models/json'

/**
 * Messages that exist only on this device and are not in its database yet. They are in `localStorage`, which can't be
 * locked by another page, so that closing the app loses none.
 */
export class UnsavedMessages {
  constructor(
    private name: string,
    private onTrouble: (error: unknown) => void,
  ) {}

  /** Oldest first. */
  all(): readonly ImMessage[] {
    const keys = Object.keys(this.disk ?? {}).filter((key) => key.startsWith(this.keyOf('')))
    const messages = keys.map((key) => ImMessage.fromJson(readJson(this.disk!.getItem(key)!) as object))
    return messages.sort((one, other) => one.time - other.time)
  }

  add(message: ImMessage) {
    try {
      this.disk?.setItem(this.keyOf(message.id), writeJson(message.toJson()))
    } catch (error) {
      this.onTrouble(error)
    }
  }

  delete(ids: readonly string[]) {
    for (const id of ids) this.disk?.removeItem(this.keyOf(id))
  }

  private disk = globalThis.localStorage as Storage | undefined
  private keyOf = (id: string) => `${this.name}/${id}`
}
