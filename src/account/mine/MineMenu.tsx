/*
 * Opens a drawer with links to the settings pages. `MineMenu` lists them and `Item` draws each and
 * does the navigation, so `showMineMenu` is all that the own page needs.
 */
import { type RouteName, replaceWith } from '../../core/navigation'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { showDrawer } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { hasTeenMode } from '../teenager/teenMode'

/**
 * `MineMenu` is built when the drawer draws it, so `hasTeenMode()` is asked then and not when this
 * module loads.
 */
export const showMineMenu = () => showDrawer('mine_menu', () => <MineMenu />, { barrierOpacity: 0.3 })

/** The menu that slides in from the right, with links to settings. */
const MineMenu = () => (
  <nav class="scroll-area h-full w-248 rounded-[30px_0_0_30px] bg-sheet/90 pt-[max(20px,env(safe-area-inset-top))] pb-safe blur-behind-5">
    <Item label={tr('安全设置')} icon="menu_safe_setting" page="/safeSetting" />
    {hasTeenMode() && <Item label={tr('青少年模式')} icon="menu_teen" page="/teenagerModeCreate" />}
    <Item label={tr('黑名单')} icon="menu_black_list" page="/blacklist" />
    <Item label={tr('关于')} icon="menu_about" page="/about" />
    <hr class="mx-32 my-8 border-white/10" />
    <Item label={tr('其他设置')} icon="menu_setting" page="/setting" />
  </nav>
)

/**
 * Uses `replaceWith` where the links of the own page use `navigateTo`: the chosen page takes the
 * place of the menu instead of lying on top of it.
 */
const Item = ({ label, icon, page }: { label: string; icon: string; page: RouteName }) => (
  <AppButton class="w-full gap-8 px-32 py-20 text-left text-16" onTap={() => replaceWith(page)}>
    <AppImage source={`assets/images/mine/${icon}.png`} width={24} height={24} />
    <span class="flex-1">{label}</span>
  </AppButton>
)
