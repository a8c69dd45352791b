/*
 * Words the settings of a room in English and Japanese: its seats, charm, comments and the people
 * who run it or are kept out. The pairs join the common table by their Chinese text.
 */
import type { Translations } from '.'

/**
 * 房间主持 and 主持 are separate keys with the same wording, so a new word for hosts has to go into
 * both. The wave dash ～ is part of the keys that end in it.
 */
export const roomSettings: Translations = {
  房间设置: ['Room settings', 'ルームの設定'],
  房间管理: ['Manage', '管理'],
  上麦模式: ['Seats', 'マイク'],
  清除魅力值: ['Clear charm', '魅力値をリセット'],
  '清除后，房间麦位魅力值都将从0开始计算，确定清除吗？': [
    'Everybody’s charm here starts at 0 again. Clear it?',
    'このルームの魅力値がすべて0に戻ります。リセットしますか？',
  ],
  关闭公屏: ['Comments off', 'コメントをオフ'],
  开启公屏: ['Comments on', 'コメントをオン'],
  已关闭房间公屏功能: ['Comments are off', 'コメントをオフにしました'],
  已开启房间公屏功能: ['Comments are on', 'コメントをオンにしました'],

  自由上麦模式: ['Free to take', '自由に上がれる'],
  申请上麦模式: ['By asking', '申請制'],
  确认切换: ['Switch', '切り替える'],
  切换失败: ['Couldn’t switch', '切り替えられませんでした'],

  房间标题: ['Title', 'タイトル'],
  房间管理员: ['Admins', '管理者'],
  房间主持: ['Hosts', '司会者'],
  房间黑名单: ['Kept out', 'ブラックリスト'],
  主持: ['Hosts', '司会者'],
  '还没管理员呢，暂时没人当家～': ['Nobody helps to run this room yet～', 'まだ管理者がいません～'],
  '还没主持呢～': ['No hosts yet～', 'まだ司会者がいません～'],
  '再给彼此一次机会？': ['Give each other another chance?', 'もう一度チャンスをあげますか？'],
  保持拉黑: ['Keep out', 'ブロックしたままにする'],
  移除管理员: ['No longer an admin', '管理者から外す'],
  '移除后，对方将失去主持操作权限': ['They will no longer be able to host', '外すと司会ができなくなります'],
  移除主持: ['No longer a host', '司会者から外す'],
}
