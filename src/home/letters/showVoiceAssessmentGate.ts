import { tr } from '../../core/translations'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'

/** Says that spoken letters need a test of one's own voice. Resolves to true if the person wants to take it. */
export const showVoiceAssessmentGate = () =>
  showConfirmDialog('balloon_dialog_voice_bar_play_pause_alert', {
    message: tr('这是一条口播热气球，只需鉴定一下自己的音色就可以听到她的声音啦~'),
    messageAlign: 'start',
    confirmText: tr('立即鉴定'),
  })
