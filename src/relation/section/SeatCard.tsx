/*
 * Draws one seat of the grid in one of four forms, chosen by its kind. Relations and open
 * invitations share Card, which takes its look from the relation type; free and locked seats have
 * no person and use the CARD classes directly. A tap leads to the nook, to the page of the person
 * asked, to applying or to unlocking.
 */
import type { ComponentChildren } from 'preact'
import { tr } from '../../core/translations'
import type { RsInfoModel } from '../../models/intimacy'
import { AppButton } from '../../ui/AppButton'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { findRelationType, findRing, relationColor } from '../intimacy/relationTypes'
import { InvitedFace } from './InvitedFace'
import type { RelationSectionController } from './RelationSectionController'
import type { RelationSeat } from './relationSeats'

interface Props {
  seat: RelationSeat
  section: RelationSectionController
}

/** One seat: a relation, somebody who was asked for one, a free seat or a locked one. */
export function SeatCard({ seat: { kind, info }, section }: Props) {
  // Testing kind narrows info as well, so this branch and the next may read it without a null
  // check.
  if (kind === 'relation') return <Relation info={info} onTap={() => section.openNook(info.relationUnionId)} />
  if (kind === 'inviting') return <Invited info={info} />
  // Whatever is not a relation, an invitation or empty ends up as locked, so a new kind needs a
  // branch of its own above.
  return kind === 'empty' ? (
    <Free label={section.owner.isOwn ? tr('点击邀请') : tr('申请')} onTap={section.apply} />
  ) : (
    <Locked onTap={section.unlock} />
  )
}

/**
 * Gives the four forms the same height, so the rows stay even. Free and Locked need the
 * exclamation mark in justify-center! to beat justify-between, because the order of names in a
 * class attribute does not decide which rule wins.
 */
const CARD = 'flex h-scaled-130 min-w-0 flex-col items-center justify-between rounded-14 px-8 py-10 text-12'

/** In the colour of its relation. */
function Card({ info, onTap, children }: { info: RsInfoModel; onTap: () => void; children: ComponentChildren }) {
  const type = findRelationType(info.relationTypeId)
  const color = relationColor(type)
  // The picture of the type comes first. Otherwise its colour at 28 percent fades into white with
  // alpha 14 in hex, which is 20 of 255 or about 8 percent, so the page shines through.
  const background = type?.cardBg
    ? `url("${type.cardBg}") center/cover`
    : `linear-gradient(color-mix(in srgb, ${color} 28%, transparent), #ffffff14)`
  // The level is compared with 0 and not just tested for truth, because a bare 0 would be rendered
  // as text.
  return (
    <AppButton class="min-w-0" onTap={onTap}>
      <span class={`${CARD} w-full`} style={{ background }}>
        <span class="flex w-full justify-between font-semibold" style={{ color }}>
          <span class="truncate">{type?.name}</span>
          {info.intimacyLevel > 0 && <span class="font-number">Lv.{info.intimacyLevel}</span>}
        </span>
        {children}
        <span dir="auto" class="w-full truncate text-center">
          {info.user.nickname}
        </span>
      </span>
    </AppButton>
  )
}

/**
 * The small avatar hangs over the lower right corner of the ring. It gets null as onTap, since the
 * card as a whole is the button.
 */
const Relation = ({ info, onTap }: { info: RsInfoModel; onTap: () => void }) => (
  <Card info={info} onTap={onTap}>
    <span class="relative">
      <AppImage source={findRing(info.propId)?.icon} width={48} height={48} />
      <span class="absolute -right-18 -bottom-4">
        <UserAvatar user={info.user} size={32} borderWidth={1} onTap={null} />
      </span>
    </span>
  </Card>
)

/**
 * An open invitation leads to the person's page instead of a nook.
 */
const Invited = ({ info }: { info: RsInfoModel }) => (
  <Card info={info} onTap={() => openPerson(info.user.userId, '个人主页亲密关系头像点击')}>
    <InvitedFace user={info.user} size={48} />
  </Card>
)

const Locked = ({ onTap }: { onTap: () => void }) => (
  <AppButton class="min-w-0" onTap={onTap}>
    <span class={`${CARD} w-full justify-center! gap-8 bg-white/5 text-white/60`}>
      <AppImage source="assets/images/relationship/personal_seat_lock.png" width={40} height={40} />
      {tr('更多关系位')}
      <b class="font-medium text-accent">{tr('点击解锁')}</b>
    </span>
  </AppButton>
)

/**
 * The label comes from SeatCard, which words it as an invitation on one's own page and as an
 * application elsewhere; the tap is section.apply both times.
 */
const Free = ({ label, onTap }: { label: string; onTap: () => void }) => (
  <AppButton class="min-w-0" onTap={onTap}>
    <span class={`${CARD} w-full justify-center! gap-8 border border-dashed border-white/20 bg-white/5 text-white/60`}>
      <AppImage source="assets/images/relationship/personal_seat.png" width={40} height={40} />
      {tr('虚位以待')}
      <b class="rounded-11 bg-accent px-14 leading-22 font-medium text-white">{label}</b>
    </span>
  </AppButton>
)
