/*
 * Pins down how classes built with `Model` behave between JSON and code: defaults, strict types,
 * comparison by value, partial updates, printed forms and long numbers. Most tests read a small
 * piece of JSON with `fromJson`, then look at the fields or at what `toJson` gives back. JSON keys
 * are in snake case and fields in camel case, so a test often names the same value both ways.
 */
import { expect, test, vi } from 'vitest'
import { FlyBannerModel } from './flyBanner'
import { GiftInfoModel, GiftPanelModel, SendGiftInfo } from './gift'
import { readJson, writeJson } from './json'
import { EmojiKitchenMatcher } from './kitchen'
import { enumValue, int, list, Model, text } from './Model'
import { ModelReadError } from './ModelReadError'
import { RoomInfo, RoomUser } from './room'
import { EnvDataModel, MineInfoModel, UserTokenModel } from './session'
import { SystemNotice } from './systemNotice'
import { IntimacyModel, UserInfoModel, UserTagModel } from './user'

/**
 * Returns the error instead of throwing it, so that a test can look at its `reader` and `key`.
 */
const failure = (Class: { fromJson(json: unknown): unknown }, json: unknown): ModelReadError => {
  try {
    Class.fromJson(json)
  } catch (error) {
    return error as ModelReadError
  }
  // This stands outside the `try`, or the `catch` would return it as if the reading had failed.
  throw new Error('it was read')
}

test('missing keys take their defaults, and the writer leaves out what is not set', () => {
  const user = UserInfoModel.fromJson({})
  expect(user.isFriend).toBe(false)
  expect([user.level, user.roomInfo, user.isFollowing, user.tags]).toEqual([null, null, null, null])
  expect(user.toJson()).toMatchObject({ user_id: 0, nickname: '', medal_ids: [], is_friend: false })
  // These four are null in the record, and the writer drops such keys instead of writing null.
  for (const key of ['level', 'room_info', 'is_following', 'tags']) expect(user.toJson()).not.toHaveProperty(key)
  // A null counts as missing here, so the default, which is true, applies.
  expect(EnvDataModel.fromJson({ in_china_mainland: null }).inChinaMainland).toBe(true)
  expect(MineInfoModel.fromJson({}).tags).toEqual([])
  expect([RoomUser.fromJson({}).role, FlyBannerModel.fromJson({}).displayTime]).toEqual([1, 4000])
  const gift = SendGiftInfo.fromJson({})
  // The 0 shows that a missing receiver becomes a record of defaults; were it null, this would be
  // undefined.
  expect([gift.gift.priceType, gift.receiver?.userId]).toEqual([1, 0])
  expect(EmojiKitchenMatcher.fromJson({}).toJson().receiver).toEqual({ user_id: 0, emoji: '', title: '' })
})

test('numbers are cut toward zero', () => {
  const read = (value: number) => UserInfoModel.fromJson({ user_id: value }).userId
  // Rounding down would give -4 for -3.9. The last one has to be 0 and not -0, which `toEqual`
  // tells apart.
  expect([12.9, -3.9, -0.5].map(read)).toEqual([12, -3, 0])
  expect(UserInfoModel.fromJson({ medal_ids: [1.0, 2.7] }).medalIds).toEqual([1, 2])
})

/**
 * Maps names to the server's numbers, with `open` for a missing key. A number that is not listed,
 * such as 7 below, is an error and does not fall back to `open`.
 */
class Task extends Model('Task', {
  state: enumValue(
    [
      ['open', 0],
      ['done', 1],
      ['late', -1],
    ],
    'open',
  ),
}) {}

// In the fourth row the room inside the user is broken, so `_RoomInfo` is blamed. In the fifth, 5
// is no record at all, so the blame stays with the outer model and its key `user1`.
test.each<[ReturnType<typeof JSON.parse>, unknown, string, string]>([
  [UserInfoModel, { user_id: '12' }, '_UserInfoModel', 'user_id'],
  [UserInfoModel, { is_friend: 1 }, '_UserInfoModel', 'is_friend'],
  [UserInfoModel, { medal_ids: [1, null] }, '_UserInfoModel', 'medal_ids'],
  [UserInfoModel, { user_id: 1, room_info: { room_id: 'x' } }, '_RoomInfo', 'room_id'],
  [IntimacyModel, { user1: 5 }, '_IntimacyModel', 'user1'],
  [GiftInfoModel, { extra: [] }, '_GiftInfoModel', 'extra'],
  [Task, { state: 7 }, '_Task', 'state'],
])('a wrong type is blamed on the innermost record %#', (Class, json, reader, key) => {
  const error = failure(Class, json)
  expect(error).toBeInstanceOf(ModelReadError)
  expect([error.reader, error.key]).toEqual([reader, key])
  expect(String(error)).toContain(`Could not create \`${reader}\`.\nThere is a problem with "${key}".`)
})

test('models compare by value, in every depth, and only within their class', () => {
  const json = { user_id: 1, room_info: { room_id: 2 }, medal_ids: [1, 2] }
  const user = UserInfoModel.fromJson(json)
  // The clone shares no list or object with the original, so only a comparison of the contents can
  // succeed.
  expect(user.equals(UserInfoModel.fromJson(structuredClone(json)))).toBe(true)
  expect(user.equals(UserInfoModel.fromJson({ ...json, room_info: { room_id: 3 } }))).toBe(false)
  expect(user.equals(user.with({ medalIds: [2, 1] }))).toBe(false)
  expect(user.equals(user.toJson())).toBe(false)
  // Twin bears the same model name, so the name alone must not make two records equal.
  class Twin extends Model('UserTagModel', { id: int }) {}
  expect(UserTagModel.fromJson({}).equals(Twin.fromJson({}))).toBe(false)
  // In a free map the order of keys doesn't matter, while the order of a list does, as `medalIds`
  // shows above.
  const one = SystemNotice.fromJson({ extra: { a: 1, b: [2] } })
  expect(one.equals(SystemNotice.fromJson({ extra: { b: [2], a: 1 } }))).toBe(true)
})

test('a room takes a partial update: missing keeps, null resets, a wrong type changes nothing', () => {
  const room = RoomInfo.fromJson({ title: 'B', cover: 'c', is_locked: true, room_mode: 2 })
  // `news` is no field of a room, and such a key must not disturb the update.
  const merged = room.mergeJson({ title: 'A', cover: null, news: { x: 1 } })
  expect([merged.title, merged.cover, merged.isLocked, merged.roomMode]).toEqual(['A', null, true, 2])
  // What null resets to depends on the field: `cover` becomes null above, but `title` an empty
  // text and `is_locked` false.
  expect(room.mergeJson({ title: null, is_locked: null }).toJson()).toMatchObject({ title: '', is_locked: false })
  expect(() => room.mergeJson(null)).toThrow()
  // `mergeJson` reads a new room from the merged JSON, so a wrong type throws before there is any
  // half-updated room.
  expect(() => room.mergeJson({ room_id: 'x' })).toThrow(ModelReadError)
})

test('printed forms show every field, and no credential', () => {
  expect(String(UserTagModel.of({ id: 3, name: 'a', img: 'b' }))).toBe('UserTagModel(id: 3, name: a, img: b)')
  const token = String(UserTokenModel.of({ accessToken: 'x1', refreshToken: 'x2', imToken: 'x3', userId: 7 }))
  // The names of the secret fields still show, with asterisks for their values, while `userId` is
  // printed as it is.
  expect(token).toMatch(/accessToken: \*\*\*.*userId: 7, imToken: \*\*\*/)
  expect(token).not.toMatch(/x[123]/)
  // A `real` field prints a whole number with its fraction, 750 as 750.0.
  expect(String(SystemNotice.of({ bannerWidth: 750 }))).toContain('extra: {}, bannerWidth: 750.0')
  expect(String(UserInfoModel.fromJson({}))).toContain('medalIds: [], status: 0, level: null, roomInfo: null')
})

test('free gifts leave the panel, their tab stays; the backpack mark does not travel', () => {
  // Gifts with `t` 3 are the free ones: the first tab keeps one of three, the second none, yet
  // both tabs remain.
  const panel = GiftPanelModel.fromJson({ tabs: [{ gifts: [{ t: 3 }, { t: 1 }, { t: 3 }] }, { gifts: [{ t: 3 }] }] })
  expect(panel.withoutFreeGifts.tabs.map((tab) => tab.gifts.length)).toEqual([1, 0])
  const gift = GiftInfoModel.of({ id: 5 }).asBackpackGift
  expect(gift.isFromPacket).toBe(true)
  expect(GiftInfoModel.fromJson(gift.toJson()).isFromPacket).toBe(false)
})

test('long whole numbers survive the way through JSON, texts and fractions that look like them too', () => {
  // The escaped quote in `s` must not end the text early, or the digits after it would be read as
  // a number. In `f` the same digits follow a point and have to stay a fraction.
  const text = '{"game_id":1461227817776713818,"s":"a \\" 1461227817776713818","f":0.1461227817776713818,"n":12}'
  const json = readJson(text) as Record<string, unknown>
  expect(json).toEqual({
    game_id: 1461227817776713818n,
    s: 'a " 1461227817776713818',
    f: Number('0.1461227817776713818'),
    n: 12,
  })
  // The comma right after the digits shows that they are written as a bare number, without quotes
  // or rounding.
  expect(writeJson(RoomInfo.fromJson(json))).toContain('"game_id":1461227817776713818,')
  expect(readJson(writeJson(json))).toEqual(json)
})

const many = list(UserInfoModel)
test('a list that is missing costs nothing: all share one', () => {
  // `toBe` asks for the very same list, even between lists of different types; equal empty lists
  // would not do.
  expect(many.none).toBe(list(int).none as unknown)
  expect(UserInfoModel.none).toBe(UserInfoModel.none)
})

test('records are read the same where no code may be made from text', () => {
  // Stands for a page whose security policy forbids making code from text: any call of `Function`
  // throws.
  vi.stubGlobal('Function', () => {
    throw new EvalError('forbidden')
  })
  // Declared after the stub, so that nothing prepared earlier with a working `Function` can serve
  // this class.
  class Note extends Model('Note', { note_id: int, words: list(text) }) {}
  expect(Note.fromJson({ note_id: 3.7 })).toMatchObject({ noteId: 3, words: [] })
  expect(failure(Note, { note_id: 'x' }).key).toBe('note_id')
  vi.unstubAllGlobals()
})
