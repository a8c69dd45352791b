/*
 * Offers three inputs that lead to a private chat, a web page or a deep link. Each field is bound
 * to a reactive of the `DevToolsController`, and the jump callbacks are handed no text, so the
 * typed value reaches the controller only through that reactive.
 */
import type { Reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import type { DevToolsController } from './DevToolsController'
import { ToolButton, ToolField, ToolSection } from './toolParts'

export const JumpSection = ({ tools }: { tools: DevToolsController }) => (
  <>
    <Jump
      title={tr('输入UID跳转私聊')}
      label={tr('输入UID')}
      hint={tr('请输入要跳转的用户UID')}
      inputMode="numeric"
      value={tools.chatUid}
      onJump={tools.jumpToChat}
    />
    <Jump
      title={tr('输入H5链接跳转WebView')}
      label={tr('输入H5链接')}
      hint="lumiq.example"
      inputMode="url"
      value={tools.h5Url}
      onJump={tools.jumpToH5}
    />
    <Jump
      title={tr('输入Deeplink跳转')}
      label={tr('输入Deeplink')}
      hint="pelmo://page?key=value"
      value={tools.deepLink}
      onJump={tools.jumpToDeepLink}
    />
  </>
)

interface Props {
  title: string
  label: string
  hint: string
  inputMode?: 'numeric' | 'url'
  value: Reactive<string>
  onJump: () => void
}

/**
 * `field` carries the label, hint, input mode and value on to `ToolField`. Enter in the field and
 * a tap on the button run the same `onJump`.
 */
const Jump = ({ title, onJump, ...field }: Props) => (
  <ToolSection title={title}>
    <div class="flex items-center gap-8">
      <ToolField {...field} onEnter={onJump} />
      <ToolButton onTap={onJump}>{tr('跳转')}</ToolButton>
    </div>
  </ToolSection>
)
