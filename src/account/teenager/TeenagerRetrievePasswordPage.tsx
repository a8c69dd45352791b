/*
 * Explains how to ask by mail for the lock's password to be reset; nothing is sent from here.
 */
import { plainScreen } from '../../core/Slot'
import { settings } from '../../core/settings'
import { tr } from '../../core/translations'
import { Page } from '../../ui/Page'

/** Tells where to write for a new password of the child lock. */
export default plainScreen(() => {
  // Cut at the `%` so that the address gets a selectable span of its own. Each translation needs
  // exactly one: text after a second would be lost.
  const [before, after] = tr(
    '若您需要重置青少年模式的密码，请你发送邮件至 % ，主题命名为【账号昵称+青少年模式密码重置】。 邮件中请你上传本人手持身份证和写有“仅用于Lumiq密码重置”纸张的照片，要求本人、身份证和纸张在同一照片中，且字迹清晰可辨。 你的资料仅用于密码重置申诉，Lumiq不会泄漏你的个人信息，并会尽快为你处理。',
  ).split('%')
  return (
    <Page isText>
      <div class="px-32 pt-24">
        <h2 class="text-32 font-semibold">{tr('找回密码')}</h2>
        <p class="mt-24 text-14 leading-normal">
          {before}
          <span class="select-text">{settings.supportEmail}</span>
          {after}
        </p>
      </div>
    </Page>
  )
})
