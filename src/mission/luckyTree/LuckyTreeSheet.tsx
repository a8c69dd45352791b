import './luckyTree.css'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr, trCount } from '../../core/translations'
import { LTPrisesModel } from '../../models/luckyTree'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { FailureLine } from '../../ui/FailureLine'
import { AppImage } from '../../ui/picture/AppImage'
import { toH5Url } from '../../web/hosts'
import { LuckBar } from './LuckBar'
import type { LuckyTreeController } from './LuckyTreeController'
import { PrizePool } from './PrizePool'
import { showFertilizerPurchaseSheet } from './showFertilizerPurchaseSheet'
import { showLuckTreePrizePreview } from './showLuckTreePrizePreview'
import type { Detour } from './showLuckyTreeSheet'
import { Watering } from './Watering'
import { WinnersStrip } from './WinnersStrip'

type Sheet = Layer<LuckyTreeController, Detour>
type Game = { game: LuckyTreeController }

const treePicture = (name: string) => `assets/images/room/luck_tree/${name}.png`

/** The lucky tree: what can be won, how much luck and fertiliser there is, and the buttons to draw. */
export default plainScreen((sheet: Sheet) => (
  <section class="relative" onPointerDown={() => trackEvent('lucky_tree_page_click')}>
    <h2 class="sr-only">{tr('幸运树')}</h2>
    <ImageButton
      class="ml-auto flex size-44"
      imageSize={28}
      source={treePicture('close')}
      label={tr('关闭')}
      onTap={() => sheet.close()}
    />
    <LuckyTree sheet={sheet} game={sheet.arguments} />
    <Watering game={sheet.arguments} />
  </section>
))

const LuckyTree = ({ sheet, game }: { sheet: Sheet } & Game) => (
  <div class="lucky-tree pb-safe">
    <AppImage class="lucky-tree-ground" source={treePicture('bg')} />
    <header class="relative flex items-center gap-10 px-12 pt-12">
      <Packs game={game} />
      <span class="flex-1" />
      <SideButton picture="btn_shop" name={tr('幸运商店')} onTap={() => sheet.close('shop')} />
      <SideButton picture="btn_guide" name={tr('玩法规则')} onTap={openRules} />
      <SideButton picture="btn_bag" name={tr('背包')} onTap={() => sheet.close('backpack')} />
      <SideButton picture="btn_records" name={tr('我的记录')} onTap={() => navigateTo('/luckTreeRecord')} />
    </header>
    <WinnersStrip game={game} />
    <WeeklyLine game={game} />
    <PrizePool game={game}>
      <AppImage class="lucky-tree-crown" source={treePicture('tree')} fit="contain" />
    </PrizePool>
    <LuckBar game={game} />
    <footer class="lucky-tree-draws">
      {[1, 10, 100].map((times) => (
        <DrawButton key={times} times={times} game={game} />
      ))}
    </footer>
  </div>
)

const openRules = () => navigateTo('/web', { arguments: { url: toH5Url('/luckytree/rule') } })

const Packs = ({ game }: Game) => {
  const open = () => {
    trackEvent('lucky_tree_draw_ticket_add')
    void showFertilizerPurchaseSheet(game)
  }
  const count = game.tree.value?.fertilizerNum ?? ''
  return (
    <AppButton class="lucky-tree-packs" label={`${count} ${tr('获取水滴')}`} onTap={open}>
      <AppImage source={treePicture('fertilizer')} width={26} height={26} />
      <span class="min-w-20 font-number text-14 font-semibold" data-name="packs">
        {count}
      </span>
      <AppImage source="assets/images/mine/money_add.png" width={16} height={16} />
    </AppButton>
  )
}

const SideButton = ({ picture, name, onTap }: { picture: string; name: string; onTap: () => unknown }) => (
  <ImageButton class="size-34" imageSize={34} source={treePicture(picture)} label={name} onTap={onTap} />
)

/** The prize for a certain number of draws this week, and how many are made. */
const WeeklyLine = ({ game }: Game) => {
  const tree = game.tree.value
  if (game.failure.value !== null) {
    return <FailureLine class="mt-6 text-[#ffe284]" text={game.failure.value} onTap={game.load} />
  }
  if (!tree) return <p class="mt-6 text-12">&nbsp;</p>
  const { drawNum, id, name, icon, num, price } = tree.luck.curDrawPrize
  const preview = () =>
    showLuckTreePrizePreview(LTPrisesModel.of({ id, name, icon, num, price, luckValue: drawNum }), 'week')
  return (
    <p class="relative mt-6 flex items-center justify-center text-12 whitespace-pre text-white/90">
      {trCount('本周抽奖#次自动获得：', drawNum)}
      <AppButton class="text-[#ffe284] underline underline-offset-2" onTap={preview}>
        {name}
      </AppButton>
      <span>
        &nbsp;(<b class="font-number text-[#ffe284]">{tree.weeklyDrawCount}</b>/{drawNum})
      </span>
    </p>
  )
}

const DrawButton = ({ times, game }: { times: number } & Game) => {
  const hasBuff = find('UserStore').mineConfig.value?.firstDrawBuff.includes(times)
  return (
    <AppButton class="lucky-tree-draw" onTap={() => game.draw(times)} takesOneTap>
      <span class="text-15 font-semibold">
        {tr('施肥')} <span class="font-number">×{times}</span>
      </span>
      <span class="lucky-tree-cost">{tr('消耗肥料包')}</span>
      {hasBuff && <span class="lucky-tree-buff">{tr('首抽BUFF')}</span>}
    </AppButton>
  )
}
