import { find } from '../core/services'
import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'

/** Says that the account is in use on another device, with a button to go on here. Shows nothing otherwise. */
export const OtherDeviceBar = ({ class: look }: { class: string }) => {
  const im = find('ImManager')
  if (!im.isElsewhere.value) return null
  return (
    <div
      class={`mb-8 flex h-44 shrink-0 items-center gap-8 rounded-12 bg-white/10 pr-4 pl-14 text-12 ${look}`}
      role="status"
    >
      <p class="min-w-0 flex-1 truncate text-white/80">{tr('账号正在另一台设备上使用')}</p>
      <AppButton class="h-44 px-10 whitespace-nowrap text-accent" onTap={im.comeBack}>
        {tr('在这里继续')}
      </AppButton>
    </div>
  )
}
