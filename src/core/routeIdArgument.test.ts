/*
 * Checks which user id a page is opened for: a usable argument, be it a record, a number or a
 * text, wins over the id in the link, and an unusable object falls back to it. Text that is not
 * wholly a number gives null.
 */
import { expect, test } from 'vitest'
import { UserInfoModel } from '../models/user'
import { Layer } from './layers'
import { routeUserId } from './routeIdArgument'
import { atHand, plainScreen } from './Slot'

const nothing = { load: atHand(plainScreen(() => null as never)) }

test.each([
  ['a record', UserInfoModel.of({ userId: 42 }), '/personal', 42],
  ['a number', 42, '/personal', 42],
  ['a text', '42', '/personal', 42],
  ['a link', undefined, '/personal?id=42&scene=x', 42],
  ['an argument before the link', 7, '/personal?id=42', 7],
  ['an argument of another type', { id: 7 }, '/personal?id=42', 42],
  ['no number', 'abc', '/personal', null],
  ['a number with something behind it', '42abc', '/personal', null],
  ['nobody', undefined, '/personal', null],
])('%s names whom a page is for', (_, argument, name, id) => {
  // Typed as unknown so that one table can hold arguments of every kind.
  const layer = new Layer<unknown>(name, argument, nothing)
  expect(routeUserId(layer)).toBe(id)
  layer.dispose()
})
