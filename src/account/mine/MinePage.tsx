/*
 * Puts the own page together around one `MinePageController`. The buttons for editing and the menu
 * stand above the scroll area and stay in place, while the header scrolls away beneath them and
 * the tab bar sticks to the top. Tab bar and tab pages share `mine.profile`, so choosing a tab in
 * one is seen by the other. Pulling down calls `onPulledDown`, which refreshes the account and the
 * open profile together.
 */
import './mine.css'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AfterFrame } from '../../ui/AfterFrame'
import { ImageButton } from '../../ui/AppButton'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { AppImage } from '../../ui/picture/AppImage'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { ProfileTabPages } from '../ProfileTabPages'
import { profileSections } from '../profileSections'
import { MineHeader } from './MineHeader'
import { showMineMenu } from './MineMenu'
import { MinePageController } from './MinePageController'

/**
 * The controller takes nothing from the layer: what it shows is found through the signed-in user,
 * not through parameters.
 */
export default screen(
  () => new MinePageController(),
  (mine) => <MinePage mine={mine} />,
)

/**
 * In pixels, and the same as the `h-54` of the `WaveTabBar` below. `ProfileTabPages` is told how
 * much the pinned bar covers, so the two have to change together.
 */
const TAB_BAR_HEIGHT = 54

/**
 * `Backdrop` comes first and is positioned absolutely, so that the rest is painted over it. The
 * labels of the tabs are taken from `profileSections` by position, so their order has to be that
 * of `mine.profile.tabs`.
 */
const MinePage = ({ mine }: { mine: MinePageController }) => (
  <div class="mine-page relative flex min-h-0 flex-1 flex-col">
    <Backdrop mine={mine} />
    <div class="relative shrink-0 pt-safe">
      <div class="flex h-56 items-center justify-end pr-8">
        <ImageButton
          class="size-48"
          source="assets/icons/edit_icon.png"
          imageSize={32}
          label={tr('编辑资料')}
          onTap={mine.openEditing}
        />
        <ImageButton
          class="size-48"
          source="assets/icons/nav_more_line.png"
          imageSize={32}
          label={tr('更多')}
          onTap={showMineMenu}
        />
      </div>
    </div>
    <AppRefreshView class="mine-scroll" onRefresh={mine.onPulledDown}>
      <MineHeader mine={mine} />
      <AfterFrame>
        <div class="mine-pinned sticky top-0 z-1 shrink-0">
          <WaveTabBar
            tabs={mine.profile.tabs}
            labels={profileSections.map(({ label }) => tr(label))}
            indicator="assets/images/common/tab_indicator_line.png"
            class="h-54 pl-[calc(20*var(--scale)-8px)]"
          />
        </div>
        <ProfileTabPages profile={mine.profile} pinnedHeight={TAB_BAR_HEIGHT} />
      </AfterFrame>
    </AppRefreshView>
  </div>
)

/** The own avatar, blurred: in the size of the header, so that it is loaded only once. */
const Backdrop = ({ mine }: { mine: MinePageController }) => (
  <div class="absolute inset-0 overflow-hidden">
    <div class="relative aspect-square overflow-hidden will-change-transform">
      <AppImage
        class="appearing size-full! scale-115 blur-[24px]"
        source={mine.info.value?.avatar || 'assets/icons/default_avator.png'}
        width={88}
        height={88}
      />
    </div>
    {/* A pixel larger: where the picture ends within a pixel of the screen, its edge would shine out as a line. */}
    <div class="absolute -inset-x-px -top-px aspect-square bg-linear-to-b from-page/50 to-page to-70%" />
    <div class="mine-night" />
  </div>
)
