import type { ProfileSectionInput } from '../../account/profileSections'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { StatusView } from '../../ui/StatusView'
import { GiftWallCell } from './GiftWallCell'
import { GiftWallController } from './GiftWallController'

/** The tab of who guards somebody: the wall of their gifts. */
export default screen(
  (owner: ProfileSectionInput) => new GiftWallController(owner),
  (wall) => (
    <div class="pt-12 pb-24">
      <GiftWallHeader wall={wall} />
      <GiftWallTabBar wall={wall} />
      <GiftWallGrid wall={wall} />
    </div>
  ),
)

const GiftWallHeader = ({ wall }: { wall: GiftWallController }) => {
  const model = wall.wall.value?.data
  return (
    <p class="mx-20 flex h-32 items-center gap-6 rounded-16 bg-white/5 px-10 text-12 text-white/60">
      <AppImage source="assets/images/personal/icon_gift.png" width={22} height={22} />
      {tr('全部收藏')}
      <span class="font-number">
        <b class="font-bold text-[#ffdb94]">{model?.collectedCount ?? 0}</b>/{model?.allGifts.length ?? 0}
      </span>
    </p>
  )
}

const GiftWallTabBar = ({ wall }: { wall: GiftWallController }) => (
  <div class="flex h-48 items-center gap-16 px-20">
    {(['received', 'sent'] as const).map((side) => (
      <AppButton
        key={side}
        class={`text-14 ${wall.side.value === side ? 'font-bold' : 'text-white/50'}`}
        onTap={() => {
          wall.side.value = side
        }}
      >
        {tr(side === 'received' ? '收到' : '送出')}
      </AppButton>
    ))}
    <div class="ml-auto flex rounded-12 bg-white/5 text-12">
      {[true, false].map((isLit) => (
        <AppButton
          key={String(isLit)}
          class={`h-24 rounded-12 px-10 ${wall.isLitShown.value === isLit ? 'bg-[#ffdb94] text-page' : 'text-white/60'}`}
          onTap={() => {
            wall.isLitShown.value = isLit
          }}
        >
          {tr(isLit ? '已点亮' : '未点亮')}
        </AppButton>
      ))}
    </div>
  </div>
)

const GiftWallGrid = ({ wall }: { wall: GiftWallController }) => {
  const answer = wall.wall.value
  if (!answer) return <Status kind="loading" />
  if (!answer.data) return <Status kind="error" text={answer.errorMessage} onTap={wall.load} />
  if (wall.gifts.value.length === 0) return wall.isLitShown.value ? <Empty wall={wall} /> : null
  return (
    <div class="grid grid-cols-3 gap-12 px-20">
      {wall.gifts.value.map((gift) => (
        <GiftWallCell key={gift.id} gift={gift} wall={wall} />
      ))}
    </div>
  )
}

const Status = (props: Parameters<typeof StatusView>[0]) => (
  <div class="py-40">
    <StatusView compact {...props} />
  </div>
)

const Empty = ({ wall }: { wall: GiftWallController }) => {
  const { openGiftPanel } = wall.owner
  if (wall.side.value === 'sent') return <Status kind="empty" text={tr('还没送出过礼物')} />
  if (!openGiftPanel) return <Status kind="empty" text={tr('还没收到过礼物')} />
  const [question, button] = wall.isMale.value
    ? [tr('还没收到过礼物，快来帮他点亮吧～'), tr('帮他点亮')]
    : [tr('还没收到过礼物，快来帮她点亮吧～'), tr('帮她点亮')]
  const help = (
    <AppButton
      class="h-32 min-w-96 rounded-16 bg-accent px-12 text-14 font-bold text-white"
      onTap={() => openGiftPanel('守护')}
    >
      {button}
    </AppButton>
  )
  return <Status kind="empty" text={question} action={help} />
}
