/*
 * Shows the ids, token and phone number of the current user, each with a copy button, and below
 * them the distribution channel. The values come from the reactives of `tools.user`, while copying
 * is left to methods of `tools`. What a box shows can therefore differ from what is copied.
 */
import { distributionChannelName } from '../../core/device'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import type { DevToolsController } from './DevToolsController'
import { ToolSection } from './toolParts'

export function UserSection({ tools }: { tools: DevToolsController }) {
  // The user info and the config can be null, hence the optional access below. The token is
  // replaced by '***' before it reaches its box, while a missing one stays empty, so the box can
  // still tell that nothing is loaded.
  const { mineInfo, myConfig, token } = tools.user
  return (
    <ToolSection title={tr('当前用户信息')}>
      <div class="grid grid-cols-2 gap-8">
        <CopyBox label="UID" value={mineInfo.value?.userId} copyText={tr('复制UID')} onCopy={tools.copyUid} />
        <CopyBox
          label="Public ID"
          value={mineInfo.value?.publicId}
          copyText={tr('复制Public ID')}
          onCopy={tools.copyPublicId}
        />
        <CopyBox label="Token" value={token.value && '***'} copyText={tr('复制Token')} onCopy={tools.copyToken} />
        <CopyBox
          label={tr('手机号')}
          value={myConfig.value?.phoneNumber}
          copyText={tr('复制手机号')}
          onCopy={tools.copyPhone}
        />
      </div>
      <p class="flex justify-between rounded-12 bg-white/5 px-14 py-12 text-14">
        <span class="text-muted">{tr('当前渠道')}</span>
        <span class="font-number">{distributionChannelName()}</span>
      </p>
    </ToolSection>
  )
}

interface CopyBoxProps {
  label: string
  /**
   * The box tests for truthiness: null, undefined, an empty text and 0 all show as not loaded.
   */
  value?: string | number | null
  copyText: string
  /**
   * Gets no value from the box, so the handler has to find what to copy by itself.
   */
  onCopy: () => void
}

const CopyBox = ({ label, value, copyText, onCopy }: CopyBoxProps) => (
  <div class="flex min-w-0 flex-col items-start rounded-12 bg-white/5 px-14 pt-10 pb-4">
    <span class="text-11 text-muted">{label}</span>
    <span class={`w-full truncate font-number text-15 select-text ${value ? '' : 'text-muted'}`}>
      {value || tr('未加载')}
    </span>
    <AppButton class="h-32 text-12 text-accent" onTap={onCopy}>
      {copyText}
    </AppButton>
  </div>
)
