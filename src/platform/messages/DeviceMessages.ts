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
import { LateMessages } from './LateMessages'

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

const BEHIND_ALL: [] = [] // lists sort behind every number
const STORES = ['messages', 'conversations', 'facts'] as const

const isUnsent = ({ status }: ImMessage) => status === 'failed'

function create(database: IDBDatabase) {
  database.createObjectStore('messages', { keyPath: 'id' }).createIndex('place', ['peer', 'place', 'time'])
  database.createObjectStore('conversations', { keyPath: 'peer' })
  database.createObjectStore('facts')
}

/**
 * What this device keeps of one person's chats: a copy of what it has seen, and what only it has. The copy of a chat
 * has no gaps. Several tabs write at once. Without a disk, or while another page keeps it locked, everything goes on with
 * what the service says.
 */
export class DeviceMessages {
  private database: BrowserDatabase
  private inTime = waitWhileUnlocked()
  private late: LateMessages

  constructor(
    name: string,
    private reader: number,
    private onTrouble: (error: unknown) => void,
  ) {
    this.database = new BrowserDatabase(name, create)
    this.late = new LateMessages(name, onTrouble)
    for (const message of this.late.all()) void this.keep(message)
  }

  place = () =>
    this.work<ImPlace | null>(
      () => null,
      async (database) => {
        const place = await database.get('facts', 'place')
        return place ? ImPlace.of(place) : null
      },
    )

  /** The list begins anew at `place`, or went on too far without this device. What only the device has stays. */
  begin = ({ list, last }: ImPlace) =>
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

  /** Each change is written once, in its order, whichever tab hears of it first. */
  apply(changes: ImChanges) {
    this.late.delete(changes.messages.map(({ id }) => id))
    return this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      // A tab that could not write leaves a gap: the next start asks for what is in it.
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

  /** A page that the service has told: unless another tab has heard since of what is gone. */
  keepPage = ({ at, messages }: ImHistoryPage) =>
    this.write(async (step) => {
      const known = await step.objectStore('facts').get('place')
      if (!known || known.last > at) return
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

  /** Something that the service does not have. What it has by now stays as it is. */
  keep(message: ImMessage) {
    this.late.add(message)
    return this.write(async (step) => {
      await this.put(step, message)
      void step.done.then(() => this.late.delete([message.id])).catch(() => {})
    })
  }

  /** The service has it by now, and tells what became of it; nothing, if it is deleted there already. */
  dropUnsent(id: string) {
    this.late.delete([id])
    return this.write(async (step) => {
      const row = await step.objectStore('messages').get(id)
      if (row && !Number.isInteger(row.place)) void step.objectStore('messages').delete(id)
    })
  }

  remove(ids: readonly string[]) {
    this.late.delete(ids)
    return this.write(async (step) => {
      for (const id of ids) void step.objectStore('messages').delete(id)
    })
  }

  /** Newest first. */
  page = (peer: number, before?: ImMessage) => {
    const late = () =>
      before
        ? []
        : this.late
            .all()
            .filter((message) => message.peerOf(this.reader) === peer)
            .reverse()
    return this.work<readonly ImMessage[]>(late, async (database) => {
      const end: any = before ? [peer, before.place, before.time] : [peer, BEHIND_ALL]
      const found: ImMessage[] = []
      let row = await database
        .transaction('messages')
        .store.index('place')
        .openCursor(IDBKeyRange.bound([peer], end, false, true), 'prev')
      while (row && found.length < HISTORY_PAGE) {
        found.push(ImMessage.fromJson(row.value.json))
        row = await row.continue()
      }
      return found
    })
  }

  /** The newest words of each chat, where they never left this device. */
  unsent = () => {
    const late = () => this.late.all().filter(isUnsent)
    return this.work<readonly ImMessage[]>(late, async (database) => {
      // One step for each chat, however long it is: from its newest message to the chat before it.
      let newest = await database.transaction('messages').store.index('place').openKeyCursor(null, 'prev')
      const peers: number[] = []
      while (newest) {
        const [peer, place] = newest.key
        if (!Number.isInteger(place)) peers.push(peer)
        newest = await newest.continue([peer] as never)
      }
      const pages = await Promise.all(peers.map((peer) => this.page(peer)))
      // A tip below them says why.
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
    const newest = message.over(known && ImMessage.fromJson(known.json), this.reader)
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

type Opened = IDBPDatabase<Schema>
type Step = IDBPTransaction<Schema, typeof STORES, 'readwrite'>
