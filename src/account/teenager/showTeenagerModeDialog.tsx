import { replaceWith } from '../../core/navigation'
import { tr } from '../../core/translations'
import { AppButton, MainButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'

/** Tells guardians that there is a child lock. */
export const showTeenagerModeDialog = () =>
  showDialog('teenager_mode_dialog', (dialog) => (
    <section class="relative mt-34 flex w-scaled-312 flex-col items-center rounded-28 bg-sheet pt-114 pb-24">
      <AppImage source="assets/images/teenager_mode_img.png" width={159} height={128} class="absolute -top-34" />
      <h2 class="text-16 font-semibold">{tr('青少年模式')}</h2>
      <p class="mt-16 px-24 text-14 leading-snug">
        {tr('为呵护未成年人健康成长，Lumiq推出青少年模式，该模式下Lumiq将无法使用。请监护人主动选择并设置监护密码。')}
      </p>
      <AppButton class="h-54 gap-4 text-14 text-[#fffbab]" onTap={() => replaceWith('/teenagerModeCreate')}>
        {tr('开启青少年模式')}
        <AppImage source="assets/images/teenager_arrow_yellow.png" width={12} height={12} />
      </AppButton>
      <MainButton class="w-160 rounded-16!" onTap={() => dialog.close()}>
        {tr('我知道了')}
      </MainButton>
    </section>
  ))
