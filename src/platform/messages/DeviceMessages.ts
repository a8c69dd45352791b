import { type DBSchema, type IDBPDatabase, type IDBPTransaction, wrap } from 'idb'
import {
  HISTORY_PAGE,
  type ImChanges,
  ImConversation,
  type ImConversationPage,
  type ImHistoryPage,
  ImMessage,
  ImPlace,
} from '../../models/im'
import { BrowserDatabase, waitWhileUnlocked } from '../BrowserDatabase'
import { UnsavedMessages } from './UnsavedMessages'

/**
 * One person's chats as stored on this device: a copy of what the service has, and messages that only this device has.
 * The copy of a chat has no gaps. Several tabs may write at once. When the database fails or is locked, reads give
 * nothing and the app goes on with what the service sends.
 */
export class DeviceMessages {
  private database: BrowserDatabase
  private inTime = waitWhileUnlocked()
  private unsaved: UnsavedMessages

  constructor(
    name: string,
    private reader: number,
    private onTrouble: (error: unknown) => void,
  ) {
    this.database = new BrowserDatabase(name, create)
    this.unsaved = new UnsavedMessages(name, onTrouble)
    for (const message of this.unsaved.all()) void this.keep(message)
  }

  place = () =>
    this.work<ImPlace | null>(
      () => null,
      async (database) => {
        const place = await database.get('facts', 'place')
        return place ? ImPlace.whole(place) : null
      },
    )

  /** Call when this device has missed too much: deletes the copy, which starts again at `place`. Own messages stay. */
  reset = ({ list, last }: ImPlace) =>
    this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      if (known?.list === list && known.last >= last) return // another tab was faster
      const messages = step.objectStore('messages')
      for (const { id, place: at } of await messages.getAll()) {
        if (Number.isInteger(at) || (known && known.list !== list)) void messages.delete(id)
      }
      void step.objectStore('conversations').clear()
      void step.objectStore('facts').put({ list, last }, 'place')
    })

  /**
   * Call at sign-out: deletes the copy, which anybody with this device could read. Without its place the next login
   * starts a new one. Own messages stay, as in `reset`: gives their ids, or null when the database fails.
   */
  async forget() {
    let unsent: readonly string[] | null = null
    await this.write(async (step) => {
      const messages = step.objectStore('messages')
      const all = await messages.getAll()
      for (const { id, place } of all) if (Number.isInteger(place)) void messages.delete(id)
      void step.objectStore('conversations').clear()
      void step.objectStore('facts').clear()
      unsent = all.flatMap(({ id, place }) => (Number.isInteger(place) ? [] : id))
    })
    return unsent
  }

  /** Writes changes from the service. All tabs get them; only the first one to come writes. */
  apply(changes: ImChanges) {
    this.unsaved.delete(changes.messages.map(({ id }) => id))
    return this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      // After a failed write there is a gap: the next start loads what is missing.
      if (known?.list !== changes.list || known.last < changes.since || known.last >= changes.last) return
      for (const { peer, ids, upTo } of changes.removals) {
        for (const id of ids) void step.objectStore('messages').delete(id)
        if (upTo === 0) continue
        const range = IDBKeyRange.bound([peer], [peer, upTo + 0.5, BEHIND_ALL])
        const gone = await step.objectStore('messages').index('place').getAllKeys(range)
        for (const id of gone) void step.objectStore('messages').delete(id)
        void step.objectStore('conversations').delete(peer)
      }
      for (const message of changes.messages) void this.put(step, message)
      for (const conversation of changes.conversations) {
        void step.objectStore('conversations').put({ peer: conversation.peer, json: conversation.toJson() })
      }
      void step.objectStore('facts').put({ list: changes.list, last: changes.last }, 'place')
    })
  }

  /**
   * Stores a page from the service, unless it is older than what another tab has written. `before` is the message that
   * follows it: if that is gone, as after `reset`, the page would leave a gap behind it.
   */
  keepPage = ({ at, messages }: ImHistoryPage, before?: ImMessage) =>
    this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      if (!known || known.last > at) return
      if (before && !(await step.objectStore('messages').getKey(before.id))) return
      for (const message of messages) void this.put(step, message)
    })

  keepConversations = ({ at, conversations }: ImConversationPage) =>
    this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      if (!known || known.last > at) return
      for (const conversation of conversations) {
        void step.objectStore('conversations').put({ peer: conversation.peer, json: conversation.toJson() })
      }
    })

  /** Stores a message that the service does not have. If it has it by now, that version stays. */
  keep(message: ImMessage) {
    this.unsaved.add(message)
    return this.write(async (step) => {
      await this.put(step, message)
      void step.done.then(() => this.unsaved.delete([message.id])).catch(() => {})
    })
  }

  /** Call once the service has the message: removes the unsent copy. */
  dropUnsent(id: string) {
    this.unsaved.delete([id])
    return this.write(async (step) => {
      const row = await step.objectStore('messages').get(id)
      if (row && !Number.isInteger(row.place)) void step.objectStore('messages').delete(id)
    })
  }

  remove(ids: readonly string[]) {
    this.unsaved.delete(ids)
    return this.write(async (step) => {
      for (const id of ids) void step.objectStore('messages').delete(id)
    })
  }

  /** Which of these messages the service does not have, by their ids. While nobody can tell, all of them. */
  unsentAmong = (ids: readonly string[]) =>
    this.work<readonly string[]>(
      () => ids,
      async (database) => {
        const rows = await Promise.all(ids.map((id) => database.get('messages', id)))
        return rows.flatMap((row) => (row && !Number.isInteger(row.place) ? row.id : []))
      },
    )

  has = ({ id }: ImMessage) =>
    this.work(
      () => false,
      async (database) => (await database.getKey('messages', id)) !== undefined,
    )

  /** Messages that the service does not have, from the place `from` up to `before`. */
  onlyHere = (peer: number, from: number, before?: ImMessage) =>
    this.work<readonly ImMessage[]>(
      () => [],
      async (database) => {
        const range = IDBKeyRange.bound([peer, from], endOf(peer, before), false, true)
        const rows = await database.getAllFromIndex('messages', 'place', range)
        return rows.filter(({ place }) => !Number.isInteger(place)).map(({ json }) => ImMessage.fromJson(json))
      },
    )

  /** Newest first. */
  page = (peer: number, before?: ImMessage) => {
    const unsaved = () =>
      before
        ? []
        : this.unsaved
            .all()
            .filter((message) => message.peerOf(this.reader) === peer)
            .reverse()
    return this.work<readonly ImMessage[]>(unsaved, async (database) => {
      const found: ImMessage[] = []
      let row = await database
        .transaction('messages')
        .store.index('place')
        .openCursor(IDBKeyRange.bound([peer], endOf(peer, before), false, true), 'prev')
      while (row && found.length < HISTORY_PAGE) {
        found.push(ImMessage.fromJson(row.value.json))
        row = await row.continue()
      }
      return found
    })
  }

  /** The newest message of each chat, where it could not be sent. */
  unsent = () => {
    const unsaved = () => this.unsaved.all().filter(isUnsent)
    return this.work<readonly ImMessage[]>(unsaved, async (database) => {
      // Goes from the newest message of a chat straight to that of the next, however long the chats are.
      let newest = await database.transaction('messages').store.index('place').openKeyCursor(null, 'prev')
      const peers: number[] = []
      while (newest) {
        const [peer, place] = newest.key
        if (!Number.isInteger(place)) peers.push(peer)
        newest = await newest.continue([peer] as never)
      }
      const pages = await Promise.all(peers.map((peer) => this.page(peer)))
      // Below an unsent message there may be a tip that says why.
      return pages.flatMap((page) => page.find(({ status }) => status !== 'tip') ?? []).filter(isUnsent)
    })
  }

  conversation = (peer: number) =>
    this.work<ImConversation | null>(
      () => null,
      async (database) => {
        const row = await database.get('conversations', peer)
        return row ? ImConversation.fromJson(row.json) : null
      },
    )

  conversations = () =>
    this.work<readonly ImConversation[]>(
      () => [],
      async (database) => (await database.getAll('conversations')).map(({ json }) => ImConversation.fromJson(json)),
    )

  close() {
    this.database.close()
  }

  private async put(step: Step, message: ImMessage) {
    const known = await step.objectStore('messages').get(message.id)
    const newest = message.mergedWith(known && ImMessage.fromJson(known.json), this.reader)
    void step.objectStore('messages').put(this.rowOf(newest))
  }

  private rowOf(message: ImMessage): Row {
    const { id, place, time } = message
    return { id, peer: message.peerOf(this.reader), place, time, json: message.toJson() }
  }

  private write(run: (step: Step) => Promise<void>): Promise<void> {
    return this.work(
      () => {},
      async (database) => {
        const step = database.transaction(STORES, 'readwrite')
        await Promise.all([run(step), step.done])
      },
    )
  }

  private async work<T>(none: () => T, run: (database: Opened) => Promise<T>): Promise<T> {
    try {
      return await this.inTime(
        this.database.run((opened) => run(wrap(opened) as Opened)),
        none,
      )
    } catch (error) {
      this.onTrouble(error)
      return none()
    }
  }
}

interface Row {
  id: string
  peer: number
  place: number
  time: number
  json: object
}

interface Schema extends DBSchema {
  messages: { key: string; value: Row; indexes: { place: [peer: number, place: number, time: number] } }
  conversations: { key: number; value: { peer: number; json: object } }
  facts: { key: 'place'; value: { list: string; last: number } }
}

const BEHIND_ALL: [] = [] // as a key, an array sorts after every number
const STORES = ['messages', 'conversations', 'facts'] as const

/** Where the messages before this one end; without it, those of the whole chat. */
const endOf = (peer: number, before?: ImMessage): any =>
  before ? [peer, before.place, before.time] : [peer, BEHIND_ALL]

const isUnsent = ({ status }: ImMessage) => status === 'failed'

function create(database: IDBDatabase) {
  database.createObjectStore('messages', { keyPath: 'id' }).createIndex('place', ['peer', 'place', 'time'])
  database.createObjectStore('conversations', { keyPath: 'peer' })
  database.createObjectStore('facts')
}

type Opened = IDBPDatabase<Schema>
type Step = IDBPTransaction<Schema, typeof STORES, 'readwrite'>
