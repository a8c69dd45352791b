/*
 * Builds the content of an example message for each chat command, out of a sender, a receiver and
 * a room. A caller picks a function from samples by its command and gives it the pair; the data is
 * built at that call, so its times are current. Texts in three languages are gathered in words
 * while the module loads, and letter and result make the functions for the four relation commands.
 * anyRoom supplies a room and needs a world that has at least one.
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
import { EmojiKitchenMatcher, EmojiKitchenUser } from '../../src/models/kitchen'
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
import { SystemNotice } from '../../src/models/systemNotice'
import { IntimacyModel } from '../../src/models/user'
import { giftById } from '../gifts/giftCatalogue'
import { giftUserOf } from '../gifts/givenGifts'
import { type Person, userInfoOf } from '../people/people'
import { photoAddress } from '../pictures/photos'
import { roomInfoOf } from '../rooms/records'
import { spoken } from '../spoken'
import { trForAll } from '../texts'
import { daysAgo } from '../time'
import type { World } from '../World'

// One message of each kind, to see how it looks: `npm run cloud -- message FROM TO KIND`.

interface Pair {
  from: Readonly<Person>
  to: Readonly<Person>
  /**
   * Read by the two invitations; the other samples leave it alone.
   */
  room: RoomInfo
}

/**
 * Each entry gives the same text in Chinese, English and Japanese, in that order. tip, level and
 * tipEnd are pieces of one sentence, which is why the English tip ends in a space: "…light up your
 * " + "closeness level" + "!". Whoever changes one piece has to read all three together, in each
 * language.
 */
const words = {
  hello: spoken('你好呀，你的声音真好听', 'Hi! You have such a nice voice', 'こんにちは！とてもいい声ですね'),
  pool: spoken('桌球', 'Eight-ball', 'ビリヤード'),
  youAsk: spoken('你邀请对方一起玩', 'You invited them to play', '相手をゲームに誘いました'),
  theyAsk: spoken('对方邀请你一起玩', 'They invited you to play', 'ゲームに誘われています'),
  tip: spoken('亲密值达到20就可以点亮你们的', 'At 20 points you two light up your ', '親密度が20になると、二人の'),
  level: spoken('亲密等级', 'closeness level', '親密度レベル'),
  tipEnd: spoken('啦~', '!', 'が表示されます'),
  moment: spoken(
    '今天的晚霞像橘子汽水',
    'Tonight’s sunset looks like orange soda',
    '今日の夕焼けは、オレンジソーダみたい',
  ),
  comment: spoken('想去！', 'Take me there!', '行きたい！'),
  notice: spoken('周末歌会', 'Weekend songs', '週末カラオケ'),
  noticeText: spoken(
    '周六晚上八点，派对房里一起唱歌',
    'Saturday at eight: we sing together in the rooms',
    '土曜の夜8時、ルームで一緒に歌おう',
  ),
  letter: spoken(
    '余生的热气球，都想和你一起放',
    'I want to send up all my balloons with you',
    'これからの気球は、ぜんぶあなたと上げたい',
  ),
  farewell: spoken(
    '谢谢你陪我走过的这段路',
    'Thank you for walking this part of the way with me',
    'ここまで一緒に歩いてくれてありがとう',
  ),
}

const hi = 'assets/icons/im/corner_hi.png'
/**
 * Whole seconds, rounded down: 1999 ms gives 1. The moment samples use it, while the intimacy
 * sample takes Date.now() in milliseconds, so the two must not be swapped.
 */
const seconds = () => Math.floor(Date.now() / 1000)

/**
 * Takes the title and text first and gives back a function of the pair, the shape that samples
 * needs. An invitation and a farewell differ in their text alone; both are still waiting for an
 * answer, and both name the sender of the message as the one who wrote the letter.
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
 * The operator is the sender of the message, the one who decided about the letter. Below, the
 * invitation is agreed to and the farewell rejected, so both outcomes can be seen.
 */
const result =
  (status: number) =>
  ({ from }: Pair) =>
    RelationResult.of({ operatorUid: from.id, relationTypeId: CP_TYPE_ID, relationName: 'CP', propId: 1, status })

/**
 * The mapped type asks for an entry for every ChatCmd and ties its result to the data of that
 * command. A new command without a sample, or with data of another kind, does not compile.
 */
export const samples: { readonly [C in ChatCmd]: (pair: Pair) => DataOf<C> } = {
  accessory_text: () =>
    AccessoryText.of({
      text: words.hello,
      type: SayHiKind.greeting,
      isFirstManualMsg: true,
      leftCornerIcon: hi,
      rightCornerIcon: hi,
    }),
  room_invite: ({ room }) => RoomInvite.whole({ room }),
  // Both texts travel in the same message, one worded for the sender's side and one for the
  // receiver's.
  game_room_invite: ({ room }) =>
    GameRoomInviteMsg.whole({
      roomId: room.roomId,
      gameIcon: 'assets/icons/im/chat_panel_pole.png',
      gameName: words.pool,
      senderText: words.youAsk,
      receiverText: words.theyAsk,
    }),
  // This command says everything by itself, but the type still asks for a data object.
  sound_card_like: () => new NoData(),
  // Three segments that read as one sentence; the middle one alone carries a link. Its target is
  // the sender, who is the other person for whoever receives the tip.
  system_tip: ({ from }) =>
    SystemTip.of({
      richText: [
        TipSegment.of({
          text: words.tip,
        }),
        TipSegment.of({
          text: words.level,
          url: `pelmo://relationship_chat_sheet?target_uid=${from.id}`,
        }),
        TipSegment.of({ text: words.tipEnd }),
      ],
    }),
  // The receiver appears twice, alone and as a list of one, and is also the scene. The gift is
  // looked up by its id, so gift 2 has to stay in the catalogue.
  give_gift: ({ from, to }) =>
    SendGiftInfo.of({
      sender: giftUserOf(from),
      receiver: giftUserOf(to),
      receivers: [giftUserOf(to)],
      gift: giftById(2)!,
      giftCnt: 9,
      sceneType: 1,
      sceneId: to.id,
    }),
  // Here the sender has commented on a moment. The notice carries its own copy of the sender's
  // name, picture and gender.
  moment_notice: ({ from }) =>
    MomentNotice.of({
      operateTime: seconds(),
      actionType: MomentNoticeAction.comment,
      targetType: MomentNoticeTarget.moment,
      moment: NoticeMoment.of({
        content: words.moment,
        photo: photoAddress('sea', 'notice'),
      }),
      comment: NoticeComment.of({ content: words.comment }),
      operator: NoticeOperator.of({
        userId: from.id,
        nickname: from.nickname,
        avatar: from.avatar,
        gender: from.gender,
      }),
    }),
  // The moment belongs to the receiver, as the sender is the one who reacts to it.
  moment_like_reaction: ({ to }) =>
    MomentLikeReaction.whole({
      moment: MomentModel.of({
        userId: to.id,
        createTimestamp: seconds(),
        content: words.moment,
        images: [MomentImageModel.whole({ url: photoAddress('sea', 'moment'), width: 900, height: 1200 })],
      }),
    }),
  // The sender plays the newcomer, so the card shows the person whose chat it arrives in.
  new_user_notice: ({ from }) => NewUserNotice.whole({ newUser: userInfoOf(from) }),
  system_notice: () =>
    SystemNotice.of({
      title: words.notice,
      desc: words.noticeText,
      jumpLink: 'pelmo://web?url=/pages/activity/sing',
      jumpLinkDesc: trForAll('去看看'),
    }),
  // The time together runs from 36 days ago until the moment of the call.
  intimacy_level_upgrade: ({ from, to }) =>
    IntimacyModel.of({
      user1: userInfoOf(from),
      user2: userInfoOf(to),
      intimacyLevel: 4,
      intimacyVal: 520,
      startTime: daysAgo(36),
      endTime: Date.now(),
    }),
  // A command of its own, which differs from the one above only by the capital L. It carries just
  // the level, so the two entries cannot be merged.
  intimacy_Level_upgrade: () => IntimacyLevelNews.whole({ intimacyLevel: 4 }),
  intimacy_relation_invite: letter('CP', words.letter),
  intimacy_relation_destroy: letter('CP', words.farewell),
  intimacy_relation_invite_result: result(LetterStatus.agreed),
  intimacy_relation_destroy_result: result(LetterStatus.rejected),
  // Each side has a title and a picture of its own. In matchInfo only the words go through
  // trForAll; the percentage is joined on afterwards.
  emoji_match_result: ({ from, to }) =>
    EmojiKitchenMatcher.of({
      sender: EmojiKitchenUser.whole({
        userId: from.id,
        title: trForAll('棉花糖'),
        emoji: 'cloud:/pictures/emblem/party-ff7fb0.webp',
      }),
      receiver: EmojiKitchenUser.whole({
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
