import type { Translations } from '../../src/core/translations'

/** Titles and descriptions of tasks. Each has one line beside a picture and a button: a longer one is cut. */
export const missionTexts = {
  写一句个性签名: ['Write a bio', 'ひとことを書く'],
  让大家先认识你: ['Let people know you', 'まずは自己紹介から'],
  上传三张封面图片: ['Add 3 photos', '写真を3枚追加'],
  '照片多的人，更容易被找到': ['Photos get you noticed', '見つけてもらいやすくなります'],
  绑定手机号: ['Link a phone', '電話番号を登録'],
  换了手机也不会丢: ['Keeps your account', '機種変更しても安心です'],
  关注五个人: ['Follow 5 people', '5人をフォロー'],
  他们的动态会出现在广场: ['See their moments', '投稿が広場に届きます'],
  录制声音名片: ['Record a voice card', 'ボイスカードを録音'],
  '说十秒话，让别人先听见你': ['Speak for 10 seconds', '10秒で声を届けます'],
  发布一条动态: ['Share a moment', '投稿する'],
  '今天有什么想说的？': ['What’s on your mind?', '今日は何を話しますか？'],
  送出三份礼物: ['Send 3 gifts', 'ギフトを3個贈る'],
  谢谢陪你说话的人: ['Thank your listeners', '話し相手にありがとうを'],
  写下三条评论: ['Write 3 comments', 'コメントを3件'],
  有人在等你的回应: ['Someone is waiting', '反応を待つ人がいます'],
  和三个新朋友打招呼: ['Greet 3 new people', '3人にあいさつ'],
  从一句你好开始: ['Start with a hello', 'あいさつから始めましょう'],
  在派对房待十分钟: ['10 minutes in rooms', 'ルームで10分'],
  '听一听，也可以上麦聊': ['Listen in, or talk', '聞くだけでも、話しても'],
} satisfies Translations
