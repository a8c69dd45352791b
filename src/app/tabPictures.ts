/**
 * Pictures that the tabs show to everybody, to be loaded ahead: reading them would take half of the time for the first
 * frame of a tab.
 */
export const tabPictures: readonly string[] = [
  'assets/icons/search.png',
  'assets/lottie/loading.json',
  'assets/images/common/tab_indicator_wave_lvl1.png',
  'assets/images/rank/icon_entrance.png',
  'assets/icons/nav_create_room.png',

  'assets/icons/notice_bell.png',
  'assets/icons/add_circle_brand.png',
  'assets/images/first_charge/entrance.png',

  'assets/icons/address_book.png',

  'assets/icons/edit_icon.png',
  'assets/icons/nav_more_line.png',
  'assets/icons/avatar_edit.png',
  'assets/icons/user_id.png',
  'assets/icons/copy.png',
  'assets/images/mine/balance_bg.png',
  'assets/images/mine/vip_bg.png',
  'assets/images/mine/entrance_flzx.png',
  'assets/images/mine/entrance_gnxy.png',
  'assets/images/mine/entrance_wdbb.png',
  'assets/images/mine/entrance_zbzx.png',
  'assets/images/common/tab_indicator_line.png',

  // The first chat may be opened after the network has gone.
  'assets/icons/im/msg_input_audio.png',
  'assets/icons/im/msg_input_more.png',
  'assets/icons/im/chat_panel_gift.png',
  'assets/icons/im/chat_panel_relation.png',
  'assets/icons/im/chat_panel_img.png',
  'assets/icons/im/chat_panel_pole.png',
  'assets/icons/im/chat_panel_block.png',
  'assets/icons/im/chat_panel_wzq.png',
]
