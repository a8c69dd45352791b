/*
 * Follows a dish from the pair list through cooking and keeping to the match, partly with direct
 * requests and partly through a controller whose stub layer can only close. Past the pair list, a
 * test starts its own cloud, and requests act for the account that signed in last. What was
 * charged is read from the cloud's world, while values on the controller arrive later and are
 * polled. A dish still kept on the device puts a new controller straight into 'composing', so a
 * test that wants to pick must begin without one.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { noteDish } from '../../../cloud/home/kitchen'
import { turnForward } from '../../../cloud/residents/clock'
import { translateMarked } from '../../../cloud/texts'
import { dayOf } from '../../../cloud/time'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import { find } from '../../core/services'
import * as toasts from '../../ui/toast'
import { EmojiKitchenController } from './EmojiKitchenController'
import { emojiCodeKey, emojiMergeKey, ingredients, readPairs } from './emojiPairs'
import { matchEmojiKitchen, mergeEmojiKitchen } from './kitchenApi'

test('of the list of pairs only whole lines count, and the first for each emoji', () => {
  // The empty items after 1f602 are dropped, and 263a-fe0f stays with an empty set: it can be
  // cooked and excludes nothing. A line without a key or without a colon gives an empty key and is
  // skipped. The last line is trimmed to the key 1f600, which is taken already, so 1f604 is lost.
  const pairs = readPairs('1f600:1f601, 1f602,,\n263a-fe0f:\n:1f603\nnothing\n 1f600:1f604\n')
  expect([...pairs].map(([key, items]) => [key, [...items]])).toEqual([
    ['1f600', ['1f601', '1f602']],
    ['263a-fe0f', []],
  ])
  expect([emojiCodeKey('☺️'), emojiMergeKey('☺️')]).toEqual(['263a-fe0f', 'u263a-ufe0f'])
  expect(ingredients.length).toBeGreaterThan(100)
})

test('what does not go with the first pick cannot be the second, and a new first one may drop it', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const kitchen = new EmojiKitchenController({ close() {} } as unknown as Layer)
  onTestFinished(() => kitchen.dispose())
  kitchen.pickEmoji('😀')
  // Asked while 😀 is the only pick, so this is the first ingredient that 😀 excludes. Picking it
  // leaves the right side null.
  const foe = ingredients.find(kitchen.isExcluded)!
  kitchen.pickEmoji(foe)
  expect([kitchen.left.value, kitchen.right.value]).toEqual(['😀', null])
  kitchen.clearPick('left')
  kitchen.pickEmoji('🤖')
  kitchen.pickEmoji(foe)
  kitchen.clearPick('left')
  expect(kitchen.right.value).toBe(foe)
  // Beside 🤖 the same emoji was accepted, and it outlived the clearing of the left side. Now it
  // would form a forbidden pair with 😀, so the older pick on the right gives way to the new one on
  // the left.
  kitchen.pickEmoji('😀')
  expect([kitchen.left.value, kitchen.right.value]).toEqual(['😀', null])
})

test('a dish is of known emoji; the first of a day is free; two who wait find each other, one alone a resident', async () => {
  const { signIn, world } = await startTestCloud()
  // With 7 diamonds, the refused '<' does not use up the free dish, 😍 costs nothing and leaves 7,
  // 😢 costs 5 and leaves 2, and the next is refused because 2 do not cover 5.
  const mei = await signIn({ diamonds: 7 })
  expect((await mergeEmojiKitchen('😀', '<')).isSuccess).toBe(false)
  expect((await mergeEmojiKitchen('😀', '😍')).data).toMatchObject({ diamondBalance: 7 })
  const { data: dish } = await mergeEmojiKitchen('😀', '😢')
  expect(dish!.diamondBalance).toBe(2)
  expect((await mergeEmojiKitchen('😀', '😢')).code).toBe(2000)
  const { data: first } = await matchEmojiKitchen(dish!.mergeId)

  const bo = await signIn()
  // Bo is signed in now, and a dish can be matched only by the one who cooked it.
  expect((await matchEmojiKitchen(dish!.mergeId)).isSuccess).toBe(false)
  const { data: other } = await mergeEmojiKitchen('👻', '👻')
  // The same match id as Mei got shows that Bo joined her waiting search instead of opening
  // another.
  expect((await matchEmojiKitchen(other!.mergeId)).data).toBe(first)
  const peersOf = (id: number) => world.conversations.keys({ under: [id] }).map(([, peer]) => peer)
  expect(peersOf(mei.id)).toEqual([bo.id])
  // Each of the two may read another language.
  const match = world.messages.values().find(({ data }) => String(data).includes('emoji_match_result'))!
  expect(translateMarked(String(match.data), 'en')).not.toMatch(/\p{Script=Han}/u)

  // Nobody else waits this time, so a second peer appears beside Mei only after the cloud's clock
  // has moved on by 5000 ms.
  await matchEmojiKitchen(other!.mergeId)
  turnForward(world, 5000)
  expect(peersOf(bo.id)).toHaveLength(2)
})

test('a dish that was paid for stands ready, wherever the person went and whatever was closed meanwhile', async () => {
  const { signIn, hold, user, world } = await startTestCloud()
  const me = await signIn({ diamonds: 50 })
  // Uses up the free dish, so the next costs 5. Matching it also removes it from the device;
  // otherwise the controller below would open with it.
  const { data: free } = await mergeEmojiKitchen('😀', '😍')
  await matchEmojiKitchen(free!.mergeId)
  const toast = vi.spyOn(toasts, 'showToast')
  const open = () => {
    const kitchen = new EmojiKitchenController({ close() {} } as unknown as Layer)
    onTestFinished(() => kitchen.dispose())
    return kitchen
  }
  const kitchen = open()
  await expect.poll(() => kitchen.cost.value).toBe(5)
  kitchen.pickEmoji('😀')
  kitchen.pickEmoji(ingredients.find((one) => !kitchen.isExcluded(one))!)
  const release = hold('/api/v1/awesome/emoji_kitchen/merge')
  const cooking = kitchen.cookOrMatch()
  // The cloud has charged 50 - 5 = 45 while its answer is still held back. Disposing the
  // controller before the release makes the answer arrive with no kitchen open.
  await expect.poll(() => world.people.get(me.id)!.diamonds).toBe(45)
  kitchen.dispose()
  release()
  await cooking
  expect([user.diamonds.value, toast.mock.calls.length]).toEqual([45, 1])
  const next = open()
  await expect.poll(() => next.status.value).toBe('composing')
  expect([next.left.value, next.result.value?.diamondBalance]).toEqual(['😀', 45])

  // Who gives it up is not offered it again.
  const leaving = next.leave()
  // Leaving waits for a confirming layer. Closing that with true gives the dish up, so the last
  // kitchen starts at 'picking'.
  await expect.poll(() => layers.peek().length).toBe(1)
  layers.peek()[0]!.close(true)
  await leaving
  const last = open()
  await expect.poll(() => last.cost.value).toBe(5)
  expect(last.status.value).toBe('picking')
})

test('what was free is paid only by who has seen that it no longer is', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn({ diamonds: 50 })
  const kitchen = new EmojiKitchenController({ close() {} } as unknown as Layer)
  onTestFinished(() => kitchen.dispose())
  await expect.poll(() => kitchen.cost.value).toBe(0)
  kitchen.pickEmoji('😀')
  kitchen.pickEmoji('😀')
  // On another phone.
  const dish = { by: me.id, left: 'u1f600', right: 'u1f600', day: dayOf() }
  world.step(() => noteDish(world, dish))
  // The controller still shows a price of 0, but the cloud has noted a dish for today. The first
  // press only brings the new price of 5 and charges nothing; the second, made with 5 in view,
  // pays.
  await kitchen.cookOrMatch()
  expect([kitchen.cost.value, kitchen.status.value, world.people.get(me.id)!.diamonds]).toEqual([5, 'picking', 50])
  await kitchen.cookOrMatch()
  expect([kitchen.status.value, world.people.get(me.id)!.diamonds]).toEqual(['composing', 45])
})

test('who looks for a match hears of it here, though another device had the account', async () => {
  const { signIn, user, origin: url } = await startTestCloud()
  const me = await signIn()
  const im = find('ImManager')
  const token = user.accessToken!
  user.session!.keep(im.login(me.id, token))
  await mergeEmojiKitchen('😀', '😍')
  const kitchen = new EmojiKitchenController({ close() {} } as unknown as Layer)
  onTestFinished(() => kitchen.dispose())
  // The dish kept by the merge gives 'composing'. This connection must stand before the tablet's
  // opens, or it would not be the one that is displaced.
  await expect.poll(() => [kitchen.status.value, im.isConnected.value]).toEqual(['composing', true])
  openTestConnection({ url, userId: me.id, token, device: 'tablet' })
  await expect.poll(() => im.isElsewhere.value).toBe(true)
  await kitchen.cookOrMatch()
  await expect.poll(() => im.isConnected.value).toBe(true)
})
