/*
 * Shows a single row that leads to the settings, with room left for the phone's safe area on top.
 */
import { navigateTo } from '../core/navigation'
import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { SettingsRow } from './SettingsRow'

export default plainScreen(() => (
  <div class="px-16 pt-safe">
    <div class="mt-16 rounded-16 bg-white/5 px-16">
      <SettingsRow label={tr('其他设置')} hasArrow onTap={() => navigateTo('/setting')} />
    </div>
  </div>
))
