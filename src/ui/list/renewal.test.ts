import { afterEach, describe, expect, test } from 'vitest'
import { seededRandom } from '../../../cloud/seededRandom'
import { Controller } from '../../core/Controller'
import { clamp } from '../../core/clamp'
import { reactive } from '../../core/reactive'
import { noteChanged, openSeenWhile } from '../../core/upToDate'
import { ApiResponse } from '../../net/ApiResponse'
import { findPlace } from './findPlace'
import { PagedListController } from './PagedListController'

/** `SEED=5 npx vitest run renewal` tries other sequences. */
const SEED = Number(process.env.SEED) || 1
const SEQUENCES = 20
const STEPS = 60
/** So many rows fit on the screen. */
const SCREEN = 8

/** `mostBetween`: so many others may come between the rows on the screen, and move some of them. */
const kinds = {
  'newest first': { isNewPlace: true, direction: -1, mostBetween: 0, size: 20 },
  'earliest first': { isNewPlace: true, direction: 1, mostBetween: 0, size: 20 },
  'by value': { isNewPlace: false, direction: -1, mostBetween: 3, size: 20 },
  'in pages smaller than the screen': { isNewPlace: true, direction: -1, mostBetween: 0, size: 3 },
} as const

const settled = () => new Promise((go) => setTimeout(go))

/** Somebody who reads a list, while others change it on the server. */
class Reader {
  private readonly random = seededRandom(this.seed)
  private readonly below = (count: number) => Math.floor(this.random() * count)
  /** The rows by their id, with what they are sorted by. */
  private readonly places = new Map<number, number>()
  /** Who came, went or moved since the list was last renewed. */
  private readonly moved = new Set<number>()
  private lastId = 0
  private lastPlace = 0
  /** The first row on the screen. */
  private top = 0
  private asked = 0
  private readonly isSeen = reactive(true)
  readonly list = openSeenWhile(this.isSeen, () =>
    new PagedListController<number, number>(
      async (after) => this.page(after),
      (id) => id,
    ).keepUpToDate('follows'),
  )

  constructor(
    private kind: (typeof kinds)[keyof typeof kinds],
    private seed: string,
  ) {
    for (let count = this.below(50); count > 0; count--) this.add()
  }

  private get onServer() {
    return [...this.places].sort(([, one], [, other]) => (one - other) * this.kind.direction).map(([id]) => id)
  }

  private page(after: number | null) {
    this.asked++
    const follows = (id: number) => after === null || (this.places.get(id)! - after) * this.kind.direction > 0
    const items = this.onServer.filter(follows).slice(0, this.kind.size)
    return ApiResponse.success({ items, next: items.length > 0 ? this.places.get(items.at(-1)!)! : null })
  }

  private put(id: number) {
    this.moved.add(id)
    this.places.set(id, this.kind.isNewPlace ? ++this.lastPlace : this.random())
  }
  private remove(id: number) {
    this.moved.add(id)
    this.places.delete(id)
  }
  private readonly add = () => this.put(++this.lastId)
  private readonly anybody = () => [...this.places.keys()][this.below(this.places.size)]!

  private changeServer() {
    // Many come at once where nobody reads alone.
    const isRush = this.kind.isNewPlace && this.below(3) === 0
    const [add, remove] = [this.below(isRush ? 40 : 4), this.below(4)]
    for (let at = 0; at < add; at++) this.add()
    for (let at = 0; at < remove; at++) this.remove(this.anybody())
    for (let at = this.below(3); at > 0 && this.places.size > 0; at--) this.put(this.anybody()) // left, and came back
  }

  /** The list changes, and the row that is read stays where it was, as the view does it. */
  private async follow(change: Promise<unknown>) {
    await change
    const { loadedItems, rowsInView, renewSeen } = this.list
    const inView = rowsInView()
    const items = loadedItems.peek()
    if (inView.ids === items) return
    const place = !inView.isAtStart && findPlace(inView, items)
    this.look(place ? this.top + place.now - place.before : 0)
    await this.follow(renewSeen())
  }

  private async scroll(rows: number) {
    const { loadedItems, end } = this.list
    this.look(this.top + rows)
    await this.follow(this.list.renewSeen())
    if (this.top + SCREEN > loadedItems.peek().length - 3 && end.peek().at === 'more')
      await this.follow(this.list.loadMore())
  }

  private look(top: number) {
    const ids = this.list.loadedItems.peek()
    this.top = Math.max(0, Math.min(top, ids.length - SCREEN))
    const inView = { ids, from: this.top, to: Math.min(this.top + SCREEN, ids.length), isAtStart: this.top === 0 }
    this.list.rowsInView = () => inView
  }

  private get seen() {
    return this.list.loadedItems.peek().slice(this.top, this.top + SCREEN)
  }

  /** What can be seen is what the server has there. */
  private expectToSeeServer() {
    const first = this.onServer.indexOf(this.seen[0]!)
    expect(this.seen).toEqual(this.onServer.slice(first, first + this.seen.length))
    expect(this.seen).toHaveLength(Math.min(SCREEN, this.places.size))
  }

  private async leaveAndReturn() {
    this.isSeen.value = false
    this.changeServer()
    noteChanged('follows')
    this.asked = 0
    this.isSeen.value = true
    // A quick finger scrolls on before the answer is there.
    const scrollsOn = this.below(3) === 0
    if (scrollsOn) this.look(this.top + this.below(60) - 30)
    const before = this.seen
    const { top } = this
    await this.follow(settled())
    // So many rows, however deep one reads: a page or two, and seldom more where much has changed.
    expect(this.asked * this.kind.size).toBeLessThanOrEqual(scrollsOn ? 160 : 100)
    const untouched = before.filter((id) => !this.moved.has(id))
    if (top > 0 && 2 * untouched.length > SCREEN) {
      const loaded = this.list.loadedItems.peek()
      const topFor = (id: number) => clamp(loaded.indexOf(id) - before.indexOf(id), 0, loaded.length - SCREEN)
      const shifts = untouched.map((id) => Math.abs(this.top - topFor(id)))
      expect(Math.min(...shifts)).toBeLessThanOrEqual(this.kind.mostBetween)
    }
    this.moved.clear()
  }

  private removeOnPage() {
    const before = this.list.loadedItems.peek()
    if (before.length === 0) return
    const id = before[this.below(before.length)]!
    this.remove(id)
    noteChanged('follows')
    expect(this.list.loadedItems.peek()).toBe(before)
  }

  async read() {
    await this.scroll(0)
    for (let step = 0; step < STEPS; step++) {
      const chance = this.below(10)
      if (chance < 5) await this.scroll(this.below(15) - 4)
      else if (chance < 6) this.removeOnPage()
      else if (chance < 8) this.changeServer()
      else await this.leaveAndReturn()
      const loaded = this.list.loadedItems.peek()
      expect(new Set(loaded).size).toBe(loaded.length)
    }
    await this.leaveAndReturn()
    while (this.top > 0) await this.scroll(-SCREEN)
    this.expectToSeeServer()
    for (let before = -1; this.top > before; ) {
      before = this.top
      await this.scroll(SCREEN)
      this.expectToSeeServer()
    }
    expect(this.list.loadedItems.peek()).toEqual(this.onServer)
  }
}

const readers: Reader[] = []
afterEach(() => {
  for (const { list } of readers.splice(0)) list.dispose()
  expect(Controller.open).toBe(0)
})

describe('a list is what the server has, and the rows that one reads stay', () => {
  for (const [name, kind] of Object.entries(kinds))
    test(`${name}: seed ${SEED}`, async () => {
      for (let at = 0; at < SEQUENCES; at++) {
        const reader = new Reader(kind, `${SEED} ${at}`)
        readers.push(reader)
        await reader.read()
      }
    })
})
