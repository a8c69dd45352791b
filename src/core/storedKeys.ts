/** What each stored key holds. A value of another kind reads as absent. */
export const storedKeys = {
  agree_android_store_rule: 'flag',
  app_resumed_time: 'integer',
  app_paused_time: 'integer',
  app_today_launch_date: 'integer',
  app_today_launch_times: 'integer',
  app_launch_count: 'integer',
  keyboard_height: 'integer',
  recent_emoji: 'text',
  did_show_relationship_tip: 'flag',
  has_show_guard_rank_guide: 'flag',
  did_first_chat: 'flag',
  newcomer_sayhi_key: 'list',
  newcomer_sayhi_alert_shown: 'flag',
  did_first_pay: 'flag',
  first_charge_daily_popup_count: 'integer',
  first_charge_weekly_popup_count: 'integer',
  first_charge_last_popup_date: 'text',
  first_charge_week_start_date: 'text',
  vip_expire_first_shown: 'flag',
  vip_expire_second_shown: 'flag',
  vip_expired_first_shown: 'flag',
  vip_expired_second_shown: 'flag',
  vip_expired_third_shown: 'flag',
  last_vip_expire_timestamp: 'integer',
  message_sent_count: 'integer',
  alert_show_count: 'integer',
  alert_last_show_time: 'integer',
  chat_tab_last_show_time: 'integer',
  notification_tips_closed_at: 'integer',
  dev_proxy_host: 'text',
  dev_proxy_port: 'integer',
  dev_proxy_switch: 'flag',
  dev_h5_url: 'text',
  dev_business_env: 'integer',
  user_token: 'map',
  mine_info: 'map',
  dress_config_retry_min: 'integer',
  teen_mode_accounts: 'list',
  teenager_mode_dialog_last_show_time: 'integer',
  need_force_update: 'flag',
  in_china_mainland: 'flag',
  is_switch: 'flag',
  show_sound_balloon: 'flag',
  log_key: 'text',
  log_last_upload_time: 'integer',
  log_upload_count_: 'integer',
  log_last_upload_info: 'map',
  showed_sound_card_bubble: 'flag',
  app_review_last_show_date: 'text',
  app_review_week_start_date: 'text',
  app_review_week_show_count: 'integer',
  show_bag_red_dot: 'flag',
  last_send_gift_date: 'integer',
  room_float_position: 'text',
  last_room_id: 'integer', // for who looks into what went wrong, on the developer page
  click_party_main_rank_last_date: 'text',
  has_clicked_game: 'flag',
  history_game_types: 'text',
  free_gift_tips_dialog_shown: 'flag',
  hot_balloon_count: 'integer',
  did_send_balloon: 'flag',
  top_recommend_last_show_time: 'integer',
  center_recommend_last_show_time: 'integer',
  has_show_audio_balloon_play_guide: 'flag',
  has_clicked_voice_test_guide: 'flag',
  shown_balloon_guide: 'flag',
  balloon_send_guide_shown_times: 'integer',
  has_shown_balloon_strong_guide: 'flag',
  shown_balloon_new_user_alert: 'flag',
  Fertilizer_auto_purchase: 'flag',
} as const

/**
 * Gives the TypeScript type behind each kind named in `storedKeys`. `StoredValue` looks types up
 * here and `isOfKind` is mapped over these names, so a kind added here does not compile until it
 * has a check as well.
 */
interface Kinds {
  flag: boolean
  integer: number
  text: string
  /**
   * The elements stay unknown because the check looks at the array alone; whoever reads a list has
   * to check what is in it.
   */
  list: readonly unknown[]
  map: { readonly [key: string]: unknown }
}

/**
 * Only keys written in the table are accepted, so a misspelt one does not compile.
 */
export type StoredKey = keyof typeof storedKeys
/**
 * Goes from key to kind to type: `keyboard_height` is 'integer', which gives number. This needs
 * the `as const` on the table; without it each kind would widen to string and could not index
 * `Kinds`.
 */
export type StoredValue<K extends StoredKey> = Kinds[(typeof storedKeys)[K]]

/**
 * The checks at run time that match `Kinds`. They take unknown and convert nothing: the text '5'
 * is no integer, and 1 is no flag.
 */
export const isOfKind: { [kind in keyof Kinds]: (value: unknown) => boolean } = {
  flag: (value) => typeof value === 'boolean',
  // False for 1.5, NaN and Infinity, which a plain test for the type number would let through.
  integer: (value) => Number.isInteger(value),
  text: (value) => typeof value === 'string',
  list: (value) => Array.isArray(value),
  // Both exclusions are needed, since `typeof` gives 'object' for null and for arrays too. Without
  // them a stored list would pass as a map.
  map: (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
}
