import { logWarning } from '../core/log'
import { setAnalyticsUserProperties } from '../core/tracking'
import { tr } from '../core/translations'
import { type PermissionType, permissions } from '../platform/permissions'
import { showConfirmDialog } from './layers/showConfirmDialog'

const TRACKED: Partial<Record<PermissionType, string>> = {
  location: 'location_op',
  notification: 'notice_op',
  microphone: 'voice_op',
}

interface Asking {
  /** Said before the system asks. */
  explanation?: string
  onGranted?: () => void
}

/** Asks for a permission unless the app has it. True: the feature may go on. */
export async function requestPermission(
  type: PermissionType,
  { explanation, onGranted }: Asking = {},
): Promise<boolean> {
  try {
    const status = await permissions.status(type)
    if (status === 'granted') return true
    if (status === 'denied') return await showPermissionSettingsDialog()
    if (explanation && (await showConfirmDialog('permission_pre_request_alert', { title: explanation })) !== true)
      return false
    const isGranted = (await permissions.request(type)) === 'granted'
    const property = TRACKED[type]
    if (property) setAnalyticsUserProperties({ [property]: isGranted ? 1 : 0 })
    if (isGranted) onGranted?.()
    return isGranted
  } catch (error) {
    logWarning(`请求权限失败: ${error}`)
    return false
  }
}

/** The person has to open the settings; the feature goes on at the next tap, once the permission is there. */
async function showPermissionSettingsDialog(): Promise<false> {
  const { openSettings } = permissions
  await showConfirmDialog('permission_settings_alert', {
    title: tr('权限被拒绝'),
    message: tr('需要相关权限才能使用此功能，请在设置中开启'),
    ...(openSettings ? { confirmText: tr('去设置'), onConfirm: openSettings } : { singleButtonText: tr('知道了') }),
  })
  return false
}
