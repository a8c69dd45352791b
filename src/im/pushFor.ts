import { find } from '../core/services'
import { writeJson } from '../models/json'

/**
 * What the message service hands to the phone of somebody whose app is closed, by its own keys. A tap on the notification
 * opens the chat with the sender.
 */
export function pushFor(receiver: number) {
  const { mineInfo } = find('UserStore')
  const link = `pelmo://chatDetails?userId=${mineInfo.peek()?.userId ?? ''}`
  return {
    offline_push_config_ext: writeJson({ conversationID: `c2c_${receiver}`, link }),
    ios_offline_push_config_ignore_badge: false,
    ios_offline_push_config_enable_background_notification: true,
    android_offline_push_config_oppo_channel_id: 'chat',
    android_offline_push_config_oppo_category: 'IM',
    android_offline_push_config_vivo_category: 'IM',
    android_offline_push_config_vivo_classification: 1,
    android_offline_push_config_xiaomi_channel_id: '142236',
    android_offline_push_config_huawei_category: 'IM',
    android_offline_push_config_honor_importance: 'NORMAL',
    harmony_offline_push_config_category: 'IM',
  }
}
