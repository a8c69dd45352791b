/*
 * Shows a dialog that recommends setting up a greeting for newcomers, and leads to its settings
 * unless the person is already there. The flag decides the words on the main button, whether a
 * second button is offered, and whether a page is opened.
 */
import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import { AppButton, MainButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'

/** Why it pays to greet people who have just come. Elsewhere than in the settings it leads there. */
export const showNewcomerSayHiAlert = (isFromSettings: boolean) =>
  showDialog('newcomer_sayhi_alert', (dialog) => {
    // The dialog is closed first in either case. From the settings that is all, since the page it
    // would open is the one beneath.
    const goOn = () => {
      dialog.close()
      if (!isFromSettings) void navigateTo('/newcomerSayhiSetting')
    }
    // The button for later is left out in the settings, where the main button does nothing but
    // close as well.
    return (
      <section class="relative flex w-scaled-295 flex-col items-center rounded-16 bg-linear-to-b from-[#4a2f7a] to-sheet px-24 pt-44 pb-20">
        <AppImage class="absolute -top-60 -left-4" source="assets/icons/sayhi_praise.png" width={104} height={104} />
        <h2 class="text-18 font-semibold">{tr('新人推荐')}</h2>
        <p class="self-stretch pt-16 text-14 leading-normal text-white/80">
          {tr('1. 这里都是为你推荐刚注册的新人哦～')}
        </p>
        <p class="pt-8 pb-24 text-14 leading-normal text-white/80">
          {tr(
            '2. 数据显示，用心设置新人接待招呼语能极大提升新人的留存和互动率哦～（声音打招呼的回复率会比文字回复率高30%！）',
          )}
        </p>
        <MainButton class="w-scaled-160" onTap={goOn}>
          {isFromSettings ? tr('好的') : tr('马上设置')}
        </MainButton>
        {!isFromSettings && (
          <AppButton class="h-44 text-14 text-white/60" onTap={() => dialog.close()}>
            {tr('稍后')}
          </AppButton>
        )}
      </section>
    )
  })
