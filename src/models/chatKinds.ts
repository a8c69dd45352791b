import { FlyBannerModel } from './flyBanner'
import { SendGiftInfo } from './gift'
import { EmojiKitchenMatcher } from './kitchen'
import { flag, int, list, Model, map, maybe, text, withDefault } from './Model'
import { MomentModel } from './moment'
import { MomentNotice } from './momentNotice'
import { RecommendRoomEntrance } from './party'
import { RelationLetter, RelationResult } from './relationLetters'
import { GameRoomInviteMsg, RoomInfo } from './room'
import { SystemNotice } from './systemNotice'
import { IntimacyModel, UserInfoModel } from './user'

/** How somebody makes contact: the kind of the first message. */
export const SayHiKind = {
  normal: 0,
  letterPat: 1,
  momentInteract: 2,
  balloon: 3,
  greeting: 4,
  fateGreeting: 5,
} as const
export type SayHiKind = (typeof SayHiKind)[keyof typeof SayHiKind]

export const sayHiKindFromValue = (value: unknown): SayHiKind =>
  Object.values(SayHiKind).find((kind) => kind === value) ?? SayHiKind.normal

/** A text with icons at the corners of its bubble. With type 2, `accessory` holds the moment that it is about. */
export class AccessoryText extends Model('AccessoryText', {
  text: text,
  type: maybe(int),
  to_type: maybe(int),
  is_first_manual_msg: flag,
  left_corner_icon: text,
  right_corner_icon: text,
  accessory: maybe(map),
}) {}

/** A piece of a tip: with an address it can be tapped. */
export class TipSegment extends Model('TipSegment', { text: text, url: maybe(text), color: maybe(text) }) {}

/** A line between messages. `sender` and `receiver` are the texts for each side, where they differ. */
export class SystemTip extends Model('SystemTip', {
  type: maybe(int),
  rich_text: list(TipSegment),
  sender: list(TipSegment),
  receiver: list(TipSegment),
  extra: map,
}) {}

export class RoomInvite extends Model('RoomInvite', {
  room: withDefault(maybe(RoomInfo), RoomInfo.none as RoomInfo),
}) {}
export class MomentLikeReaction extends Model('MomentLikeReaction', { moment: MomentModel }) {}
export class NewUserNotice extends Model('NewUserNotice', { new_user: UserInfoModel }) {}
export class IntimacyLevelNews extends Model('IntimacyLevelNews', { intimacy_level: int }) {}
/** For messages without data. */
export class NoData extends Model('NoData', {}) {}

/** Who may write a kind: people to each other, or the service alone. */
type Writer = 'person' | 'service'

/** The model of a message's `data`, and who may write it. */
const kind = <M, W extends Writer = 'service'>(
  data: (new () => M) & { fromJson(json: unknown): any },
  writer = 'service' as W,
) => ({ data, writer })

/** Custom messages in a conversation, by their `cmd`. The service refuses others; the app shows them as unknown. */
export const chatKinds = {
  accessory_text: kind(AccessoryText, 'person'),
  room_invite: kind(RoomInvite, 'person'),
  game_room_invite: kind(GameRoomInviteMsg, 'person'),
  sound_card_like: kind(NoData, 'person'),
  /** The app itself adds some, which are not sent. */
  system_tip: kind(SystemTip),
  give_gift: kind(SendGiftInfo),
  moment_notice: kind(MomentNotice),
  moment_like_reaction: kind(MomentLikeReaction),
  new_user_notice: kind(NewUserNotice),
  system_notice: kind(SystemNotice),
  /** The card in a chat. */
  intimacy_level_upgrade: kind(IntimacyModel),
  /** With a capital L: tells the open chat its new level. */
  intimacy_Level_upgrade: kind(IntimacyLevelNews),
  intimacy_relation_invite: kind(RelationLetter),
  intimacy_relation_destroy: kind(RelationLetter),
  intimacy_relation_invite_result: kind(RelationResult),
  intimacy_relation_destroy_result: kind(RelationResult),
  emoji_match_result: kind(EmojiKitchenMatcher),
}

/** Messages from the service to the app itself. They never appear in a conversation. */
const signalKinds = {
  common_float_screen_message: kind(FlyBannerModel),
  finish_first_charge_package: kind(NoData),
  take_persistent_log: kind(NoData),
  room_recommend: kind(RecommendRoomEntrance),
}

export type ChatCmd = keyof typeof chatKinds
export type SignalCmd = keyof typeof signalKinds
type Kinds = typeof chatKinds & typeof signalKinds
export type DataOf<C extends keyof Kinds> = InstanceType<Kinds[C]['data']>

/** Kinds that people write to each other. */
export type OpenCmd = { [C in ChatCmd]: (typeof chatKinds)[C]['writer'] extends 'person' ? C : never }[ChatCmd]

export const isChatCmd = (cmd: unknown): cmd is ChatCmd => typeof cmd === 'string' && Object.hasOwn(chatKinds, cmd)
export const isOpenCmd = (cmd: unknown): cmd is OpenCmd => isChatCmd(cmd) && chatKinds[cmd].writer === 'person'
