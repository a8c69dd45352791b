import { LocalStore } from '../../core/LocalStore'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'

/** Only who is known to lack it is asked for it. */
export function isVoiceAssessed(): boolean {
  const settings = find('UserStore').myConfig.value
  return (settings ? settings.isCompletedSoundIdentify : LocalStore.get('is_voice_assessed')) !== false
}

/** Tells people what kind of voice they have. Settles when they are back. */
export const openVoiceAssessment = () => navigateTo('/web', { arguments: { url: '/voice-assessment/start' } })
