/*
 * Explains the child lock and leads on to choosing its password. Nothing is switched on here: that
 * happens once the password has been typed twice and the server has accepted it.
 */
import { navigateTo } from '../../core/navigation'
import { plainScreen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { MainButton } from '../../ui/AppButton'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'

/**
 * `whitespace-pre-line` turns the line breaks inside the one translated string into paragraphs, so
 * translations have to keep them.
 */
export default plainScreen(() => (
  <Page
    title={tr('青少年模式')}
    isText
    foot={
      <div class="flex justify-center pt-12 pb-safe">
        <MainButton class="w-scaled-335 rounded-16!" onTap={() => navigateTo('/teenagerModeSetPwd')}>
          {tr('开启青少年模式')}
        </MainButton>
      </div>
    }
  >
    <div class="flex flex-col items-center gap-32 px-32 pt-32">
      <AppImage source="assets/images/teenager_mode_img.png" width={159} height={128} />
      <p class="text-14 leading-snug whitespace-pre-line">
        {tr(
          '青少年模式开启后，Lumiq将无法使用。\n\n开启青少年模式，需要先设置独立密码，如忘记密码可以通过申诉重置密码。\n\n青少年模式是Lumiq为促进青少年健康成长做出的一次尝试，我们优先针对核心场景进行了优化，也将继续致力于优化更多场景。',
        )}
      </p>
    </div>
  </Page>
))
