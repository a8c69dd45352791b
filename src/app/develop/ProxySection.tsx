/*
 * Shows the proxy setting and lets one edit, save, clear and switch it. The switch and the status
 * line follow `proxyAddress` and `isProxyOn`, while the two fields write to `proxyHost` and
 * `proxyPort`; the buttons leave the work to the controller.
 */
import { tr } from '../../core/translations'
import { Switch } from '../../ui/input/Switch'
import type { DevToolsController } from './DevToolsController'
import { ToolButton, ToolField, ToolSection } from './toolParts'

export function ProxySection({ tools }: { tools: DevToolsController }) {
  // Null means that no address is set. The switch then gets null in place of a handler, and its
  // caption is muted.
  const isSet = tools.proxyAddress.value !== null
  return (
    <ToolSection
      title={tr('代理设置')}
      note={tr('浏览器的代理由系统决定，这里的设置只会保存和记录。')}
      aside={
        <span class={`flex items-center gap-8 text-12 ${isSet ? '' : 'text-muted'}`}>
          {tr('代理开关')}
          <Switch label={tr('代理开关')} isOn={tools.isProxyOn.value} onChange={isSet ? tools.toggleProxy : null} />
        </span>
      }
    >
      <ProxyStatus address={tools.proxyAddress.value} isOn={tools.isProxyOn.value} />
      <div class="flex gap-8">
        <ToolField label={tr('IP地址')} hint={tr('请输入代理IP地址')} value={tools.proxyHost} />
        <ToolField label={tr('端口号')} hint={tr('请输入代理端口号')} inputMode="numeric" value={tools.proxyPort} />
      </div>
      <div class="flex gap-8">
        <ToolButton onTap={tools.saveProxySettings}>{tr('保存')}</ToolButton>
        <ToolButton onTap={tools.clearProxySettings}>{tr('清除')}</ToolButton>
      </div>
    </ToolSection>
  )
}

function ProxyStatus({ address, isOn }: { address: string | null; isOn: boolean }) {
  // A missing address wins over the switch: it gives ○ whatever `isOn` says. With an address, ●
  // stands for on and ◐ for off.
  const [look, sign, words] =
    address === null
      ? ['text-muted', '○', tr('未设置')]
      : isOn
        ? ['text-[#4caf50]', '●', `${tr('已启用')}: ${address}`]
        : ['text-[#ff9800]', '◐', `${tr('已关闭')}: ${address}`]
  return (
    <p class={`text-13 break-all ${look}`}>
      {sign} {tr('代理状态')}: {words}
    </p>
  )
}
