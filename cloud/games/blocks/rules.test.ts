/*
 * Checks the rules of the block game through `play`, `awaits`, `winner` and `pickMove`, on boards
 * drawn as text. Most cases build a state by hand, with only the fields, trays and points that
 * matter, and look at what one or two placings make of it. The last one plays whole games from
 * `begin` with seeded chance, so each run is the same.
 */
import { expect, test } from 'vitest'
import { seededRandom } from '../../seededRandom'
import { SEATS } from '../Rules'
import { pieces, SIZE } from './pieces'
import { type Blocks, blocks as rules, type Side } from './rules'

const one = 0
/**
 * Each drawing yields four turns in a row, so this finds the first lying one, number 12; the
 * upright turns have three rows and one column.
 */
const three = pieces.findIndex(({ rows, columns }) => rows === 1 && columns === 3)
const large = pieces.findIndex(({ fields }) => fields.length === 9)

/** From eight lines of eight; "." is free. */
const fieldsOf = (...lines: string[]) => [...lines.join('')].map((field) => (field === '.' ? 0 : 1))
const free = Array(SIZE).fill('........') as string[]
/** Nothing larger than one field fits between these. */
const chequered = fieldsOf(...free.map((_, row) => (row % 2 ? '#.#.#.#.' : '.#.#.#.#')))

/**
 * An empty tray means that everything is placed: such a side is neither awaited nor stuck, unless
 * a test gives it pieces.
 */
const sideWith = (about: Partial<Side>): Side => ({
  fields: fieldsOf(...free),
  tray: [null, null, null],
  points: 0,
  last: null,
  ...about,
})
const stateWith = (...sides: [Partial<Side>, Partial<Side>]): Blocks => ({
  seed: 'x',
  round: 0,
  sides: [sideWith(sides[0]), sideWith(sides[1])],
})

test('full rows and columns vanish together, and each counts', () => {
  const fields = fieldsOf(
    '#.......',
    '#.......',
    '#.......',
    '.#######',
    '#..#....',
    '#.......',
    '#.......',
    '#.......',
  )
  // Field 24 is row 3, column 0, where the full row and the full column cross. The other side
  // keeps a piece, so no new tray is dealt and the used slot can be seen as null.
  const state = rules.play(stateWith({ fields, tray: [one, three, null] }, { tray: [one, null, null] }), 0, {
    piece: 0,
    at: 24,
  })!
  const [side] = state.sides
  // Two lines make two points, though they share a field. Only row 4, column 3 lies outside both
  // and stays.
  expect([side.points, side.fields.filter(Boolean).length, side.fields[4 * SIZE + 3]]).toEqual([2, 1, 1])
  expect(side.tray).toEqual([null, three, null])
})

test.each([
  ['over the right edge', { piece: 0, at: 6 }],
  ['below the board', { piece: 0, at: 64 }],
  ['above it', { piece: 0, at: -1 }],
  ['on another', { piece: 0, at: 8 }],
  ['a piece that is placed already', { piece: 1, at: 0 }],
  ['a fourth piece', { piece: 3, at: 0 }],
])('not allowed: %s', (_, placing) => {
  // The taken field is number 10. From field 8 the piece of three would need 8, 9 and 10; from
  // field 6 it would reach past column 7.
  const fields = fieldsOf('........', '..#.....', ...free.slice(2))
  expect(rules.play(stateWith({ fields, tray: [three, null, one] }, {}), 0, placing)).toBeNull()
})

test('both get the same three, once both have placed theirs', () => {
  const begun = rules.begin(0, 'seed')
  expect(begun.sides[0].tray).toEqual(begun.sides[1].tray)
  let state = stateWith({ tray: [one, null, null] }, { tray: [one, null, null] })
  state = rules.play(state, 1, { piece: 0, at: 0 })!
  expect(rules.awaits(state)).toEqual([0])
  state = rules.play(state, 0, { piece: 0, at: 9 })!
  expect([rules.awaits(state), state.round]).toEqual([[0, 1], 1])
  expect(state.sides[0].tray).not.toContain(null)
  expect(state.sides[0].tray).toEqual(state.sides[1].tray)
})

test('who can place nothing is done; the other goes on until they have more, or can’t either', () => {
  const stuck = { fields: chequered, tray: [large, null, null], points: 3 }
  // With equal points the stuck side has not lost yet, so the other is still awaited. Once they
  // have placed theirs, only they get a new tray.
  const behind = stateWith(stuck, { tray: [one, null, null], points: 3 })
  expect(rules.awaits(behind)).toEqual([1])
  const next = rules.play(behind, 1, { piece: 0, at: 0 })!
  expect([next.sides[0].tray, next.sides[1].tray.includes(null), rules.awaits(next)]).toEqual([stuck.tray, false, [1]])

  // One point more decides it at once, though the leader could still place a piece.
  const ahead = stateWith(stuck, { tray: [one, null, null], points: 4 })
  expect([rules.awaits(ahead), rules.winner(ahead)]).toEqual([[], 1])
  const neither = stateWith(stuck, stuck)
  expect([rules.awaits(neither), rules.winner(neither)]).toEqual([[], null])
})

test('residents play whole games, not all of them short', () => {
  const random = seededRandom('blocks')
  const rounds = ['a', 'b', 'c', 'd', 'e'].map((seed) => {
    let state = rules.begin(0, seed)
    // An awaited seat has at least one placing that fits, which `pickMove` needs to choose from
    // and which `play` then accepts.
    for (let seats = rules.awaits(state); seats.length > 0; seats = rules.awaits(state)) {
      // Stops a game that would go on forever.
      expect(state.round).toBeLessThan(100)
      state = rules.play(state, seats[0]!, rules.pickMove(state, seats[0]!, random))!
    }
    expect(SEATS.map((seat) => state.sides[seat].fields.length)).toEqual([64, 64])
    return state.round
  })
  expect(Math.max(...rounds)).toBeGreaterThan(3)
})
