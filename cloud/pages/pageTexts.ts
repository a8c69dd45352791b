import type { Translations } from '../../src/core/translations'

/** The texts of our web pages. */
export const pageTexts = {
  'window.pelmo': ['window.pelmo', 'window.pelmo'],
  返回: ['Back', '戻る'],
  页面不存在: ['Page not found', 'ページが見つかりません'],
  '它可能已经下线了。': ['It may have been taken down.', '公開が終わったのかもしれません。'],

  等级说明: ['Levels', 'レベルについて'],
  '等级越高，名字旁边的徽章越特别。': [
    'The higher your level, the more special the badge beside your name.',
    'レベルが上がるほど、名前の横のバッジが特別になります。',
  ],
  怎样升级: ['How to level up', 'レベルの上げ方'],
  说话: ['Talk', '話す'],
  分享: ['Share', 'シェア'],
  心意: ['Give', '贈る'],
  坚持: ['Come back', '続ける'],
  '在派对房上麦、和朋友私聊': ['Take a seat in a room, or chat with friends', 'ルームで話す、友だちとチャットする'],
  '发布动态，收到点赞和评论': ['Post moments, and get likes and comments', '投稿して、いいねやコメントをもらう'],
  '送出礼物，或者收到礼物': ['Send gifts, or receive them', 'ギフトを贈る、受け取る'],
  '每天签到，完成福利中心的任务': ['Check in every day and finish tasks', '毎日チェックインして、ミッションを達成する'],

  实名认证: ['ID verification', '本人確認'],
  '认证后就可以创建自己的派对房。': [
    'Once you’re verified, you can create your own room.',
    '本人確認をすると、自分のルームを作れます。',
  ],
  '这里不需要证件：点一下按钮，就当作已经核对过姓名和证件号码。': [
    'No ID needed here: one tap counts as checking your name and ID number.',
    'ここでは証明書は不要です。ボタンを押すと、氏名と番号を確認したことになります。',
  ],
  完成认证: ['Verify', '確認を完了する'],
  '这个链接已经用过了。请回到应用，重新打开。': [
    'This link has already been used. Please go back to the app and open it again.',
    'このリンクは使用済みです。アプリに戻って、もう一度開いてください。',
  ],
  认证完成: ['Verified', '本人確認が完了しました'],
  '谢谢你。现在可以创建自己的派对房了。': [
    'Thank you. You can create your own room now.',
    'ありがとうございます。自分のルームを作れるようになりました。',
  ],
  好的: ['OK', 'OK'],

  社区公约: ['Community rules', 'コミュニティのルール'],
  '大家在一起，舒服最重要。': [
    'What matters most is that everyone feels comfortable.',
    'みんなが心地よく過ごせることが一番です。',
  ],
  好好说话: ['Speak kindly', 'やさしく話す'],
  '把对面当成坐在身边的人。不辱骂，不嘲笑，不起哄。': [
    'Talk as if they were sitting next to you. No insults, no mocking, no ganging up.',
    '相手がとなりに座っていると思って話しましょう。侮辱、嘲笑、あおりは禁止です。',
  ],
  尊重拒绝: ['Respect a no', '「いいえ」を尊重する'],
  '别人不想聊、不想上麦、不想加好友，都不需要理由。': [
    'No one needs a reason not to chat, not to take a seat, or not to be friends.',
    '話したくない、席につきたくない、友だちになりたくない。理由はいりません。',
  ],
  保护自己: ['Protect yourself', '自分を守る'],
  '不要透露住址、证件和验证码。有人向你借钱或推荐投资，请直接举报。': [
    'Never share your address, ID or codes. Report anyone who asks for money or offers investments.',
    '住所、身分証、認証コードは教えないでください。お金を借りようとする人や投資をすすめる人は通報してください。',
  ],
  内容有底线: ['Not allowed here', '禁止されていること'],
  '色情、暴力、赌博、诈骗，以及任何违法内容，发现一次即封禁。': [
    'Pornography, violence, gambling, fraud and anything illegal get you banned the first time.',
    'わいせつ、暴力、賭博、詐欺、違法なものは、一度で利用停止になります。',
  ],
  保护未成年人: ['Minors', '未成年者の保護'],
  'Lumiq 只面向成年人。监护人可以在「青少年模式」中锁定应用。': [
    'Lumiq is for adults. Guardians can lock the app under “Teen mode”.',
    'Lumiqは成人向けです。保護者は「青少年モード」でアプリをロックできます。',
  ],
  看到就说: ['Speak up', '見かけたら知らせる'],
  '在聊天或主页的右上角、房间菜单里，都可以举报。我们会在 24 小时内处理。': [
    'You can report at the top right of a chat or a profile, and in a room’s menu. We look into it within 24 hours.',
    'チャットやプロフィールの右上、ルームのメニューから通報できます。24時間以内に対応します。',
  ],

  声音鉴定: ['Your voice', '声の診断'],
  '用平时说话的声音，读出下面这句话。': [
    'Read this line aloud, in your everyday voice.',
    'いつもの声で、次の文を読んでください。',
  ],
  '今晚的月亮很好看，我把它分给你一半。': [
    'The moon is lovely tonight. Half of it is for you.',
    '今夜は月がきれいだから、半分あなたにあげる。',
  ],
  '请在 Lumiq 中打开这个页面': ['Please open this page in Lumiq', 'Lumiqでこのページを開いてください'],
  开始录音: ['Record', '録音する'],
  读完了: ['Done', '読み終わった'],
  试听: ['Listen', '聞いてみる'],
  停止: ['Stop', '停止'],
  重新录音: ['Record again', '録音し直す'],
  提交: ['Send', '送信'],
  '没有成功，请再试一次': ['That didn’t work. Please try again', 'うまくいきませんでした。もう一度お試しください'],
  '这段录音太短了，再读一遍吧': [
    'That was too short. Please read it again',
    '録音が短すぎます。もう一度読んでください',
  ],
  你的声音像: ['Your voice is like', 'あなたの声は'],
  '不急不慢，让人想多坐一会儿。': [
    'In no hurry. People want to sit a little longer.',
    'ゆったりしていて、もう少し隣にいたくなる声。',
  ],
  '一开口，旁边的人就跟着笑了。': [
    'You say a word, and everyone around you smiles.',
    '話しはじめると、まわりがつられて笑顔に。',
  ],
  '低低的，暖暖的，适合讲很长的故事。': [
    'Low and warm, made for long stories.',
    '低くてあたたかい、長い物語にぴったりの声。',
  ],
  '清清爽爽，听完整个人都醒了。': [
    'Fresh and clear. It wakes people up, gently.',
    'すっきり爽やか。聞くと目が覚める声。',
  ],
  '安静又有分量，每个字都沉得住气。': [
    'Calm and deep. Every word carries weight.',
    '静かで深い。ひとつひとつの言葉に重みがある声。',
  ],
  '软软的，说晚安的时候最好听。': [
    'Soft, and at its best when it says good night.',
    'ふんわりやさしい、おやすみが似合う声。',
  ],
  '天空里有些信是说出来的。从现在起，你都能听到了。': [
    'Some letters in the sky are spoken. From now on you can hear them all.',
    '空には、声で届く手紙もあります。これからは全部聞けます。',
  ],
  去听听他们的声音: ['Hear their voices', 'みんなの声を聞きに行く'],
  晚风: ['an evening breeze', '夜風のよう'],
  晴天: ['a clear day', '晴れた日のよう'],
  壁炉: ['a fireside', '暖炉のよう'],
  薄荷: ['fresh mint', 'ミントのよう'],
  深海: ['the deep sea', '深い海のよう'],
  软糖: ['a marshmallow', 'マシュマロのよう'],

  派对榜: ['Party ranking', 'パーティーランキング'],
  按礼物的钻石数排名: ['Ranked by diamonds spent on gifts', 'ギフトのダイヤ数で決まります'],
  魅力榜: ['Most loved', '人気'],
  贡献榜: ['Most generous', '贈りもの'],
  '近 7 天': ['7 days', '7日間'],
  '近 30 天': ['30 days', '30日間'],
  还没有人上榜: ['No one here yet', 'まだ誰もいません'],

  周末歌会: ['Weekend songs', '週末カラオケ'],
  '周六晚上八点，一起唱歌': ['Saturday at eight, we sing', '土曜の夜8時から歌います'],
  '周六晚上八点，走进任意一间派对房。': [
    'On Saturday at eight, walk into any room.',
    '土曜の夜8時、好きなルームに入ります。',
  ],
  '点一个空麦位，唱一首喜欢的歌。': [
    'Take an open seat, and sing a song you love.',
    '空いている席について、好きな歌を歌います。',
  ],
  '听到喜欢的声音，送一份礼物。': [
    'Hear a voice you like? Send a gift.',
    '好きな声に出会ったら、ギフトを贈りましょう。',
  ],
  去派对房: ['Find a room', 'ルームへ'],
  今天的小事: ['Small things today', '今日の小さなこと'],
  '拍下今天，讲给大家听': ['Show us your day', '今日を撮って、みんなに話しましょう'],
  '拍一张今天看到的东西。': ['Take a photo of something you saw today.', '今日見かけたものを撮ります。'],
  '写一句话，发布到广场。': ['Add a line, and post it on the Plaza.', 'ひとこと添えて、広場に投稿します。'],
  '看看别人的今天，留下你的评论。': [
    'See how others spent theirs, and leave a comment.',
    'ほかの人の今日を見て、コメントを残します。',
  ],
  去发布: ['Post yours', '投稿する'],
  看看谁收到的心意最多: ['See who’s loved the most', 'いちばん愛されているのは誰？'],
} satisfies Translations
