import './prize.css'
import type { ComponentChildren } from 'preact'
import type { Layer } from '../../core/layers'
import { plainScreen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { tr, trCount } from '../../core/translations'
import type { LTPrisesModel } from '../../models/luckyTree'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { runPaidAction } from '../../ui/runAction'
import { breakLuckyBox } from './luckyTreeApi'
import { PrizeCell } from './PrizeCell'
import { RoundCloseButton } from './showLuckTreePrizePreview'
import type { Reward } from './showLuckTreeRewardDialog'
import { whenBoxIsOpen } from './whenBoxIsOpen'

/** Closes with the content of the box that was opened in it, if there was one. */
type Dialog = Layer<Reward, readonly LTPrisesModel[]>

export default plainScreen((dialog: Dialog) => {
  const { prizes, featured } = dialog.arguments
  const close = () => {
    if (featured?.name.includes(tr('金苹果'))) trackEvent('lucky_tree_golden_apple_reward_dialog')
    dialog.close()
  }
  return (
    <div class="flex flex-col items-center gap-20 pt-70">
      {featured &&
        (featured.isBox ? (
          <WonBox dialog={dialog} box={featured} />
        ) : (
          <Card dialog={dialog}>
            <p class="mb-16 text-center text-14">{reached(dialog.arguments)}</p>
            <PrizeCell prize={featured} isLarge class="mx-auto" />
          </Card>
        ))}
      {prizes && (
        <Card dialog={dialog} title={tr('恭喜获得')}>
          <p class="mb-16 text-center text-12 text-muted">{tr('已自动放入背包')}</p>
          <div class="scroll-area flex max-h-[42cqh] flex-wrap justify-center gap-x-12 gap-y-16">
            {prizes.map((prize) => (
              <PrizeCell key={prize.id} prize={prize} isLarge={prizes.length === 1} />
            ))}
          </div>
        </Card>
      )}
      <RoundCloseButton onTap={close} />
    </div>
  )
})

const reached = ({ featured, isOfWeek }: Reward) =>
  isOfWeek
    ? trCount('本周抽奖达到 # 次，额外获得了', featured!.luckValue)
    : tr('您当前幸运值达到 #，额外获得了').replace('#', String(featured!.luckValue))

const Card = ({ dialog, title, children }: { dialog: Dialog; title?: string; children: ComponentChildren }) => (
  <section class="prize-card">
    {title && (
      <h2 class="prize-title">
        <AppImage
          class="absolute inset-0 size-full"
          source="assets/images/room/luck_tree/reward_dialog_title.png"
          fit="contain"
        />
        <span class="relative">{title}</span>
      </h2>
    )}
    {children}
    <AppButton class="prize-button mx-auto mt-20 flex w-203" onTap={() => dialog.close()}>
      {tr('好哒')}
    </AppButton>
  </section>
)

/** A box that was won: it can be opened at once, or kept in the backpack. */
function WonBox({ dialog, box }: { dialog: Dialog; box: LTPrisesModel }) {
  const { roomId, showLate } = dialog.arguments
  const choose = (choice: string) => {
    if (box.name.includes(tr('苹果'))) trackEvent('lucky_tree_gold_apple_choice', { click_content: choice })
  }
  const keep = () => {
    choose('放入背包')
    dialog.close()
  }
  // Whoever went back meanwhile has used up the box all the same.
  const show = (prizes: readonly LTPrisesModel[]) => (dialog.isClosed ? showLate(prizes) : dialog.close(prizes))
  const open = async () => {
    choose('砸开')
    const id = box.prizeId || box.id
    await runPaidAction(dialog, () => whenBoxIsOpen(id, breakLuckyBox(id, box.num || 1, roomId), show))
  }
  return (
    <section class="prize-card">
      <div class="flex items-center gap-12">
        <span class="prize-tile size-68">
          <AppImage class="size-full" source={box.icon} fit="contain" />
        </span>
        <div class="min-w-0 flex-1 text-14">
          <p class="line-clamp-4">{reached(dialog.arguments)}</p>
          <p class="mt-4 text-12 text-accent">
            {box.name} x{box.num}
          </p>
        </div>
      </div>
      <div class="prize-inside">
        <p class="text-12 text-muted">{tr('有概率开出以下物品')}</p>
        <div class="scroll-row mt-8 flex gap-16" tabIndex={0}>
          {box.blindBoxPrize.map(({ id, icon, name }) => (
            <span key={id} class="w-68 shrink-0 text-center text-12">
              <span class="prize-tile size-68">
                <AppImage class="size-full" source={icon} fit="contain" />
              </span>
              <span class="mt-7 block truncate">{name}</span>
            </span>
          ))}
        </div>
      </div>
      <div class="mt-20 flex justify-center gap-10">
        <AppButton class="prize-button is-quiet min-w-120" onTap={keep}>
          {tr('放入背包')}
        </AppButton>
        <AppButton class="prize-button min-w-120" onTap={open} takesOneTap>
          {tr('砸 #').replace('#', () => box.name)}
        </AppButton>
      </div>
    </section>
  )
}
