import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'

/** Only who is known to lack it is asked for it. */
export const isVoiceAssessed = () => find('UserStore').myConfig.value?.isCompletedSoundIdentify !== false

/** Tells people what kind of voice they have. Settles when they are back. */
export const openVoiceAssessment = () => navigateTo('/web', { arguments: { url: '/voice-assessment/start' } })
