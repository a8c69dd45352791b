/*
 * Draws the tab pages in one area, with the tab bar under them and a room banner when there is
 * one. All state lives in MainPageController: the page area follows `selected`, while the bar
 * follows `highlighted`, which may run ahead of it. Presses and taps go back to the controller,
 * whose changes to its reactive fields draw this view anew.
 */
import './mainPage.css'
import { screen } from '../core/Slot'
import { tr } from '../core/translations'
import { SlotView } from '../ui/layers/SlotView'
import { AppImage } from '../ui/picture/AppImage'
import { UnreadBadge } from '../ui/UnreadBadge'
import { MainPageController, type MainPageTab } from './MainPageController'

/**
 * MainPage is a const declared further down; that works because this function runs only when a
 * screen is drawn, after the module has loaded.
 */
export default screen(
  () => new MainPageController(),
  (main) => <MainPage main={main} />,
)

const MainPage = ({ main }: { main: MainPageController }) => (
  <div class="flex h-full flex-col">
    <div class="relative isolate min-h-0 flex-1">
      {main.tabs.value.map((tab) => {
        // Undefined until the tab is first pressed or opened, so nothing is drawn for it. Later
        // the page stays mounted and only its class changes.
        const page = main.pages.value[tab]
        const isSelected = main.selected.value === tab
        return (
          page && (
            <div key={tab} class={`main-tab ${isSelected ? '' : 'is-left'}`}>
              <SlotView slot={page} />
            </div>
          )
        )
      })}
    </div>
    <MainTabBar main={main} />
    {main.roomPopups.value?.banner.value && <SlotView slot={main.roomPopups.value.banner.value} />}
  </div>
)

const MainTabBar = ({ main }: { main: MainPageController }) => (
  <div class="z-1 flex shrink-0 rounded-t-18 bg-[#101019] px-2 pb-safe shadow-[0_-0.5px_0_#3c3551]" role="tablist">
    {main.tabs.value.map((tab) => (
      <TabButton key={tab} main={main} tab={tab} />
    ))}
  </div>
)

/**
 * A touch runs pressTab, then releaseTab as the pointer leaves, then tapTab, which cancels the
 * delayed release. Without a click, the highlight falls back to the selected tab.
 */
function TabButton({ main, tab }: { main: MainPageController; tab: MainPageTab }) {
  const isSelected = main.highlighted.value === tab
  const icon = main.iconOf(tab)
  return (
    <button
      type="button"
      role="tab"
      aria-selected={isSelected}
      class={`flex h-54 min-w-0 flex-1 flex-col items-center justify-center text-10 whitespace-nowrap large:text-[3.8cqw] large:leading-[1.1] large:whitespace-normal ${isSelected ? 'font-semibold text-accent' : 'text-[#666371]'}`}
      onPointerDown={({ button }) => button === 0 && main.pressTab(tab)}
      onPointerLeave={main.releaseTab}
      onClick={() => main.tapTab(tab)}
    >
      <span class="relative">
        {/* Both icons are always drawn: loading one at a tap would delay the answer. */}
        <AppImage class={isSelected ? 'opacity-0' : ''} source={`${icon}.png`} width={32} height={32} />
        <AppImage
          class={`absolute inset-0 ${isSelected ? '' : 'opacity-0'}`}
          source={`${icon}_hl.png`}
          width={32}
          height={32}
        />
        <UnreadBadge class="absolute top-0 left-20 h-14 min-w-14 text-10" count={main.unreadIn(tab)} />
      </span>
      {tr(main.labelOf(tab))}
    </button>
  )
}
