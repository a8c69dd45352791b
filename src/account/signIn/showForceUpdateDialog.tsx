import { settings } from '../../core/settings'
import { tr } from '../../core/translations'
import { openOutside } from '../../platform/openOutside'
import { MainButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'

/** Asks for an update, and cannot be closed `until` the server takes this version after all. */
export const showForceUpdateDialog = (until: AbortSignal) =>
  showDialog(
    'force_update_dialog',
    () => (
      <section class="flex w-scaled-312 flex-col items-center gap-16 rounded-28 bg-sheet px-[calc(24*var(--scale))] pt-30 pb-24">
        <h2 class="text-center text-16 font-semibold">{tr('发现新版本')}</h2>
        <p class="text-14 leading-[1.2]">
          {tr('为了给您带来更好的使用体验，请更新到最新版本。新版本修复了一些问题并增加了新功能，感谢您的理解与支持！')}
        </p>
        <MainButton class="h-scaled-48 w-scaled-160 rounded-16" onTap={() => openOutside(settings.website)}>
          {tr('去更新')}
        </MainButton>
      </section>
    ),
    { isDismissible: false, until },
  )
