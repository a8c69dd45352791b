/*
 * Maps each chat command to a function that builds example data for it from two people and a room.
 * Most texts are Chinese literals put in as they are; the gift goes through trGift and the emoji
 * match through trForAll. letter and result are called once each time they are listed, while the
 * module loads, and leave behind functions that wait for the pair. anyRoom takes the first room it
 * finds, so the world must have one.
 */
import {
  AccessoryText,
  type ChatCmd,
  type DataOf,
  IntimacyLevelNews,
  MomentLikeReaction,
  NewUserNotice,
  NoData,
  RoomInvite,
  SayHiKind,
  SystemTip,
  TipSegment,
} from '../../src/models/chatKinds'
import { SendGiftInfo } from '../../src/models/gift'
import { CP_TYPE_ID } from '../../src/models/intimacy'
import { EmojiKitchenMatcher, EmojiKitchenUser, SystemNotice } from '../../src/models/messages'
import { MomentImageModel, MomentModel } from '../../src/models/moment'
import {
  MomentNotice,
  MomentNoticeAction,
  MomentNoticeTarget,
  NoticeComment,
  NoticeMoment,
  NoticeOperator,
} from '../../src/models/momentNotice'
import { LetterStatus, RelationLetter, RelationResult } from '../../src/models/relationLetters'
import { GameRoomInviteMsg, type RoomInfo } from '../../src/models/room'
import { IntimacyModel } from '../../src/models/user'
import { catalogue, trGift } from '../gifts/catalogue'
import { giftUserOf } from '../gifts/given'
import { type Person, userInfoOf } from '../people/people'
import { photoAddress } from '../pictures/photos'
import { roomInfoOf } from '../rooms/records'
import { trForAll } from '../texts'
import { daysAgo } from '../time'
import type { World } from '../World'

// One message of each kind, to see how it looks: `npm run cloud -- message FROM TO KIND`.

interface Pair {
  /**
   * Plays the sender in every sample that names one: of the gift, the letter, the comment and the
   * match.
   */
  from: Readonly<Person>
  to: Readonly<Person>
  /**
   * Needed for room_invite, which carries the whole record, and for game_room_invite, which takes
   * just its id.
   */
  room: RoomInfo
}

/**
 * One picture serves both corners of the greeting card.
 */
const hi = 'assets/icons/im/corner_hi.png'
/**
 * For the fields of a moment and its notice, which are filled in whole seconds here; 2500 ms
 * become 2.
 */
const seconds = () => Math.floor(Date.now() / 1000)

/**
 * Works in two steps: the title and content are fixed when samples is built, the sender is filled
 * in when a sample is asked for. The status is waiting in either use, so invitation and farewell
 * both show a letter that nobody has answered yet.
 */
const letter =
  (title: string, content: string) =>
  ({ from }: Pair) =>
    RelationLetter.of({
      senderUid: from.id,
      relationTypeId: CP_TYPE_ID,
      propId: 1,
      relationName: title,
      status: LetterStatus.waiting,
      content,
    })

/**
 * Only the status varies. The relation type, name and propId match those of the letters above, so
 * a result fits the letter it answers; change them together.
 */
const result =
  (status: number) =>
  ({ from }: Pair) =>
    RelationResult.of({ operatorUid: from.id, relationTypeId: CP_TYPE_ID, relationName: 'CP', propId: 1, status })

/**
 * Because the type runs over all of ChatCmd, the compiler reports a missing command as well as
 * data that belongs to another one. The values are functions, so nothing is shared between two
 * messages made from the same sample.
 */
export const samples: { readonly [C in ChatCmd]: (pair: Pair) => DataOf<C> } = {
  accessory_text: () =>
    AccessoryText.of({
      text: '你好呀，你的声音真好听',
      type: SayHiKind.greeting,
      isFirstManualMsg: true,
      leftCornerIcon: hi,
      rightCornerIcon: hi,
    }),
  room_invite: ({ room }) => RoomInvite.of({ room }),
  game_room_invite: ({ room }) =>
    GameRoomInviteMsg.of({
      roomId: room.roomId,
      gameIcon: 'assets/icons/im/chat_panel_pole.png',
      gameName: '桌球',
      senderText: '你邀请对方一起玩',
      receiverText: '对方邀请你一起玩',
    }),
  sound_card_like: () => new NoData(),
  // The text is cut in three so that the link lies on the middle words alone. A client that joins
  // the pieces gets one sentence.
  system_tip: ({ from }) =>
    SystemTip.of({
      richText: [
        TipSegment.of({ text: '亲密值达到20就可以点亮你们的' }),
        TipSegment.of({ text: '亲密等级', url: `pelmo://relationship_chat_sheet?target_uid=${from.id}` }),
        TipSegment.of({ text: '啦~' }),
      ],
    }),
  // Taken by position, not by id: catalogue[1] is the second gift, so reordering the catalogue
  // changes the sample, and a catalogue of one gift would leave it without any.
  give_gift: ({ from, to }) =>
    SendGiftInfo.of({
      sender: giftUserOf(from),
      receiver: giftUserOf(to),
      receivers: [giftUserOf(to)],
      gift: trGift(catalogue[1]!),
      giftCnt: 9,
      sceneType: 1,
      sceneId: to.id,
    }),
  // Actor and moment are separate: operator is the sender, who wrote the comment, while moment
  // holds only a text and a photo and does not say whose it is.
  moment_notice: ({ from }) =>
    MomentNotice.of({
      operateTime: seconds(),
      actionType: MomentNoticeAction.comment,
      targetType: MomentNoticeTarget.moment,
      moment: NoticeMoment.of({ content: '今天的晚霞像橘子汽水', photo: photoAddress('sea', 'notice') }),
      comment: NoticeComment.of({ content: '想去！' }),
      operator: NoticeOperator.of({
        userId: from.id,
        nickname: from.nickname,
        avatar: from.avatar,
        gender: from.gender,
      }),
    }),
  // Unlike the notice above, this carries a full moment with its owner, the receiver. Width and
  // height are written out by hand and belong to this photo entry.
  moment_like_reaction: ({ to }) =>
    MomentLikeReaction.of({
      moment: MomentModel.of({
        userId: to.id,
        createTimestamp: seconds(),
        content: '今天的晚霞像橘子汽水',
        images: [MomentImageModel.of({ url: photoAddress('sea', 'moment'), width: 900, height: 1200 })],
      }),
    }),
  new_user_notice: ({ from }) => NewUserNotice.of({ newUser: userInfoOf(from) }),
  system_notice: () =>
    SystemNotice.of({
      title: '周末歌会',
      desc: '周六晚上八点，派对房里一起唱歌',
      jumpLink: 'pelmo://web?url=/pages/activity/sing',
      jumpLinkDesc: '去看看',
    }),
  // Both people are included in full, sender first. startTime and endTime are not in the seconds
  // used above: endTime is plain Date.now().
  intimacy_level_upgrade: ({ from, to }) =>
    IntimacyModel.of({
      user1: userInfoOf(from),
      user2: userInfoOf(to),
      intimacyLevel: 4,
      intimacyVal: 520,
      startTime: daysAgo(36),
      endTime: Date.now(),
    }),
  // The keys are case-sensitive, and this one with a capital L is a separate command with smaller
  // data: a level, without people or times.
  intimacy_Level_upgrade: () => IntimacyLevelNews.of({ intimacyLevel: 4 }),
  intimacy_relation_invite: letter('CP', '余生的热气球，都想和你一起放'),
  intimacy_relation_destroy: letter('CP', '谢谢你陪我走过的这段路'),
  intimacy_relation_invite_result: result(LetterStatus.agreed),
  intimacy_relation_destroy_result: result(LetterStatus.rejected),
  // The two users are built alike, each with the id of one side of the pair, so the sample works
  // for any two people.
  emoji_match_result: ({ from, to }) =>
    EmojiKitchenMatcher.of({
      sender: EmojiKitchenUser.of({
        userId: from.id,
        title: trForAll('棉花糖'),
        emoji: 'cloud:/pictures/emblem/party-ff7fb0.webp',
      }),
      receiver: EmojiKitchenUser.of({
        userId: to.id,
        title: trForAll('小花园'),
        emoji: 'cloud:/pictures/emblem/leaf-5fd3a2.webp',
      }),
      reason: trForAll('你们今天的心情，刚好能做一道甜点'),
      matchInfo: `${trForAll('默契度')} 92%`,
    }),
}

/** A room that a sample can invite to. */
export const anyRoom = (world: World) => roomInfoOf(world.rooms.find(() => true)!)
