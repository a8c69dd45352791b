/*
 * Draws the card of one person in a room and opens it as a sheet. The controller is made from the
 * sheet and holds all state; the components here read its reactive values and call its handlers.
 * An action that is not allowed arrives as a null handler, and its button is then not drawn, so
 * the rules about rights stay in the controller. The lower part shows either the room's gift panel
 * or the panel with further actions.
 */
import { atHand, screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { GiftPanelView } from '../../gift/panel/GiftPanelView'
import { RoomRole } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import { openSheet } from '../../ui/layers/open'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'
import { RoomUserCardController } from './RoomUserCardController'

const NAME = '/room_personal_sheet'
/**
 * Twice the 42 used for the section's top margin and the avatar's negative margin, so about half
 * of the face (84 / 2 = 42) stands above the card's edge. Change the three together.
 */
const FACE = 84

/**
 * The sheet comes first, since the controller reads the room and the user id from its arguments.
 */
const userCard = atHand(
  screen(
    (sheet: RoomUserCardController['sheet']) => new RoomUserCardController(sheet),
    (card) => <RoomUserCard card={card} />,
  ),
)

/** Opens the card of somebody in the room: profile, gifts and, for managers, what they may do. */
export const showRoomPersonalSheet = (room: RoomController, userId: number) =>
  room.isClosed ? undefined : openSheet(NAME, userCard, { room, userId }, { barrierOpacity: 0.3 })

/**
 * The key on the lower part changes with isMoreOpen, so that part is mounted anew and its
 * animation runs again at each switch. micAction decides about the whole management row because it
 * is non-null exactly when the person may manage this user.
 */
const RoomUserCard = ({ card }: { card: RoomUserCardController }) => {
  const { value: user } = card.user
  // Falsy until the user has loaded, and on one's own card. Report, chat and gifts therefore wait
  // for a known user, while the avatar and the name are drawn from the start.
  const isOther = user && !card.isMe
  return (
    <section class="relative mt-42 flex min-h-0 flex-col rounded-t-20 bg-sheet/90 pb-safe blur-behind-8">
      <header class="flex h-60 justify-between px-8 text-14 text-white/60">
        <span class="min-w-64">{isOther && <HeadButton text={tr('举报')} onTap={card.report} />}</span>
        <div class="-mt-42">
          <UserAvatar
            user={user}
            frameId={user?.avatarFrameId}
            size={FACE}
            borderWidth={2}
            onTap={user && (() => card.leaveFor('/personal', '语音房头像'))}
          />
        </div>
        <span class="min-w-64 text-end">
          {isOther && <HeadButton text={tr('聊天')} onTap={() => card.leaveFor('/chatDetails', '个人主页点击')} />}
        </span>
      </header>
      <div class="flex min-h-60 flex-col items-center gap-8 px-24">
        <h2 class="text-center text-20 font-semibold">
          <Nickname name={user?.nickname} isVip={user?.isVip === 1} />
        </h2>
        {user && <UserBadgeRow user={find('UserStore').cachedUserInfo(card.userId) ?? user} />}
      </div>
      {card.isMe && (
        <div class="p-20">
          <AppButton
            class="h-48 w-full rounded-24 bg-white/10 text-16 font-medium"
            onTap={() => card.leaveFor('/personal', '语音房头像点击')}
          >
            {tr('查看我的个人主页')}
          </AppButton>
        </div>
      )}
      {card.micAction.value && <ManagementRow card={card} />}
      <div key={String(card.isMoreOpen.value)} class="flex min-h-0 animate-[appearing_150ms] flex-col">
        {card.isMoreOpen.value ? <MorePanel card={card} /> : isOther && <CardGifts room={card.room} />}
      </div>
    </section>
  )
}

/**
 * The panel belongs to the room, not to the card. The controller's constructor has already
 * narrowed it to this person by the time it is drawn here.
 */
const CardGifts = ({ room: { gifts } }: { room: RoomController }) => (
  <GiftPanelView panel={gifts.panelHost.panel} topUpScene={gifts.panelHost.topUpScene} class="" />
)

const HeadButton = ({ text, onTap }: { text: string; onTap: () => unknown }) => (
  <AppButton class="h-44 px-12" onTap={onTap}>
    {text}
  </AppButton>
)

/**
 * The pills appear independently of each other: for an admin in a normal room, for example,
 * kickOut and toggleMore are both null and only the first pill remains.
 */
const ManagementRow = ({ card }: { card: RoomUserCardController }) => (
  <div class="flex flex-wrap justify-center gap-x-12 gap-y-8 p-16">
    <Pill text={card.isSeated.value ? tr('抱下麦') : tr('邀请上麦')} onTap={card.micAction.value} />
    <Pill text={tr('踢出房间')} onTap={card.kickOut.value} />
    <Pill text={card.isMoreOpen.value ? tr('收起') : tr('更多')} onTap={card.toggleMore.value} />
  </div>
)

/**
 * A null handler makes the whole expression null, so nothing is drawn rather than a dead button.
 */
const Pill = ({ text, onTap }: { text: string; onTap: (() => unknown) | null }) =>
  onTap && (
    <AppButton class="h-34 rounded-17 bg-white/10 px-16 text-14 whitespace-nowrap" onTap={onTap} takesOneTap>
      {text}
    </AppButton>
  )

/**
 * The texts follow the role on the card's own record, so they flip as soon as toggleRole has
 * changed it. An admin who manages others sees no admin row, as toggleAdmin is for the owner
 * alone.
 */
const MorePanel = ({ card }: { card: RoomUserCardController }) => (
  <div class="px-20 pb-10">
    <MoreRow
      text={card.hasRole(RoomRole.admin) ? tr('取消房间管理员') : tr('设为房间管理员')}
      onTap={card.toggleAdmin.value}
    />
    <MoreRow text={card.hasRole(RoomRole.compere) ? tr('取消主持') : tr('设为主持')} onTap={card.toggleEmcee.value} />
    <MoreRow text={tr('加入房间黑名单')} onTap={card.addToBlacklist.value} />
  </div>
)

/**
 * Leaves the row out on a null handler, in the same way as Pill.
 */
const MoreRow = ({ text, onTap }: { text: string; onTap: (() => unknown) | null }) =>
  onTap && (
    <AppButton class="h-64 w-full text-16" onTap={onTap} takesOneTap>
      <span class="flex-1 text-start">{text}</span>
      <AppImage source="assets/icons/nav_push.png" width={20} height={20} />
    </AppButton>
  )
