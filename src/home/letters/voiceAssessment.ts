import { LocalStore } from '../../core/LocalStore'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'

/** Whether the person's voice was tested. True as long as nobody knows, so that nobody is asked in vain. */
export function isVoiceAssessed(): boolean {
  const settings = find('UserStore').myConfig.value
  return (settings ? settings.isCompletedSoundIdentify : LocalStore.get('is_voice_assessed')) !== false
}

/** Opens the web page that tests what kind of voice people have. Resolves when they are back. */
export const openVoiceAssessment = () => navigateTo('/web', { arguments: { url: '/voice-assessment/start' } })
