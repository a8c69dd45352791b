/*
 * Supplies the words for residents' news in Chinese, English and Japanese; the Chinese text is the
 * key, followed by the English and the Japanese one. `next` in news.ts walks through `HAPPENED` or
 * `SEEN` by a stored count and adds one of `THOUGHTS` as a second paragraph. `HAPPENED` has 90
 * entries and `THOUGHTS` 13, so a pair comes again after 90 × 13 = 1170 pieces of news. The
 * sentences must not sound like a wish to die in any of the three languages, since the test in
 * worry.test.ts expects `noteWorry` to pass over what residents say.
 */
import type { Scene } from '../pictures/photos'
import { type Spoken, spoken, spokenTexts } from '../spoken'

// What residents write from day to day: something that has happened, and a thought. Each goes with each.

export const HAPPENED = spokenTexts({
  '邻居家的小狗今天在门口等我，等的其实是我手里的包子。': [
    'The neighbor’s puppy was waiting for me at the door today. Well, for my sandwich.',
    '隣の子犬が玄関で待っていてくれた。目当ては私の肉まんだったけど。',
  ],
  '公交车开走了又停下来，司机朝我招了招手。': [
    'The bus pulled away, then stopped, and the driver waved me in.',
    '走り出したバスが止まって、運転手さんが手招きしてくれた。',
  ],
  '在旧外套的口袋里找到二十块钱，和一张去年的电影票。': [
    'I found some money in an old coat, and a movie ticket from last year.',
    '古いコートのポケットから、お札と去年の映画の半券が出てきた。',
  ],
  '今天学会了做番茄炒蛋，厨房还在。': [
    'I learned to cook a proper omelet today. The kitchen is still standing.',
    '今日はオムレツに成功した。キッチンも無事です。',
  ],
  '电梯里的陌生人帮我按住了门，还等我找了半天钥匙。': [
    'A stranger held the elevator for me, and even waited while I looked for my keys.',
    'エレベーターで知らない人がドアを押さえて、鍵を探すのまで待ってくれた。',
  ],
  '把闹钟往后调了十分钟，早晨一下子变宽了。': [
    'I set my alarm ten minutes earlier. The morning feels twice as wide.',
    '目覚ましを10分早くしたら、朝がぐんと広くなった。',
  ],
  '图书馆里有人在书的最后一页写了“你也读完啦”。': [
    'Somebody had written on the last page of a library book: “You made it, too!”',
    '図書館の本の最後のページに「あなたも読み終わったね」と書いてあった。',
  ],
  '楼下的猫生了四只小猫，整栋楼的人突然都认识了。': [
    'The cat downstairs had four kittens, and suddenly everybody in the building knows each other.',
    '近所の猫が子猫を4匹産んで、マンションのみんなが急に顔見知りになった。',
  ],
  '下雨天没带伞，和卖花的奶奶一起躲了半小时的雨。': [
    'No umbrella in the rain. I spent half an hour under an awning with the flower lady.',
    '傘がなくて、花売りのおばあさんと30分雨宿りをした。',
  ],
  '给很久没联系的朋友发了条消息，她秒回了。': [
    'I wrote to a friend I hadn’t talked to in ages. She answered within a second.',
    'ずっと連絡していなかった友だちにメッセージしたら、すぐ返事が来た。',
  ],
  '阳台上的薄荷终于活过了一个月，我给它办了个小仪式。': [
    'My mint has survived a whole month on the balcony. We held a small ceremony.',
    'ベランダのミントが1か月生きのびたので、ささやかな式をした。',
  ],
  '理发师问我想剪成什么样，我说“像睡够了的样子”。': [
    'The hairdresser asked what I wanted. “Like I’ve slept enough,” I said.',
    '美容師さんに「どんな感じに？」と聞かれて「よく眠った人みたいに」と答えた。',
  ],
  '在地铁上让了座，对方塞给我一颗糖。': [
    'I gave up my seat on the subway and got a candy in return.',
    '地下鉄で席をゆずったら、あめをひとつくれた。',
  ],
  '今天一口气爬了十二层楼，因为电梯坏了，也因为我可以。': [
    'I climbed twelve floors today. The elevator was broken, but also because I can.',
    '今日は12階まで階段で上った。エレベーターが壊れていたし、上れるから。',
  ],
  '收到一封寄错的明信片，上面写着“这里的海很蓝”。': [
    'I got a postcard that wasn’t meant for me: “The sea is very blue here.”',
    '間違って届いた絵はがきに「こちらの海はとても青いです」と書いてあった。',
  ],
  '把房间里的家具换了位置，晚上起来撞了三次。': [
    'I moved my furniture around and bumped into it three times last night.',
    '部屋の模様がえをしたら、夜中に3回ぶつかった。',
  ],
  '面包店关门前，老板把最后两个可颂都送给了我。': [
    'The bakery was about to close, and they gave me the last two croissants.',
    '閉店前のパン屋さんが、最後のクロワッサンをふたつともくれた。',
  ],
  '听见楼上在练钢琴，三个月了，今天第一次没有弹错。': [
    'Somebody upstairs has been practicing the piano for three months. Today, not a single wrong note.',
    '上の階のピアノ、練習3か月目。今日初めて間違えずに弾けていた。',
  ],
  '今天的月亮特别低，像是有人忘了收回去。': [
    'The moon hangs so low tonight, as if somebody forgot to put it away.',
    '今夜の月はとても低い。誰かがしまい忘れたみたいに。',
  ],
  '洗衣机吃掉了我第七只袜子，我决定不再追究。': [
    'The washing machine has eaten my seventh sock. I’ve decided to let it go.',
    '洗濯機が7枚目の靴下を食べた。もう追及しないことにした。',
  ],
  '路过小学，听见他们在唱我小时候唱过的歌。': [
    'I walked past a school, and they were singing a song from my own childhood.',
    '小学校の前を通ったら、子どものころに歌った歌が聞こえてきた。',
  ],
  '第一次一个人去看电影，爆米花全是我的。': [
    'I went to the movies alone for the first time. All the popcorn was mine.',
    '初めてひとりで映画に行った。ポップコーンは全部私のもの。',
  ],
  '把电话号码背给外婆听，她居然还记得我们家二十年前的。': [
    'Grandma still knows our phone number from twenty years ago by heart.',
    'おばあちゃんが、20年前のうちの電話番号をまだ覚えていた。',
  ],
  '早上的雾很大，整座城市像还没画完。': [
    'The fog was so thick this morning, the city looked like an unfinished drawing.',
    '今朝は霧が深くて、街がまだ描きかけの絵みたいだった。',
  ],
  '今天在公园里看见一位老先生教鹦鹉说“慢慢来”。': [
    'In the park an old man was teaching his parrot to say “take your time”.',
    '公園でおじいさんが、オウムに「ゆっくりでいいよ」と教えていた。',
  ],
  '我的自行车被人打了气，没有留名字。': [
    'Somebody pumped up my bicycle tires and left no name.',
    '誰かが私の自転車に空気を入れてくれていた。名前も残さずに。',
  ],
  '试着一整天不看手机，坚持到了上午九点半。': [
    'I tried a day without my phone. I lasted until half past nine in the morning.',
    'スマホを見ない一日に挑戦。午前9時半まで持った。',
  ],
  '水果摊的阿姨说，今天的橘子听得懂好话。': [
    'The woman at the fruit stall says today’s oranges like compliments.',
    '果物屋のおばさんいわく、今日のみかんはほめると甘くなるらしい。',
  ],
  '同事悄悄在我桌上放了一杯热可可，到现在也没人承认。': [
    'Somebody left a hot cocoa on my desk. Nobody has confessed yet.',
    '机にホットココアが置いてあった。まだ誰も名乗り出ない。',
  ],
  '把存了很久的好茶拿出来喝了，今天没什么特别，所以就今天。': [
    'I opened the good tea I’d been saving. Nothing special today, so why not today.',
    'とっておきのお茶を開けた。特別じゃない日だから、今日にした。',
  ],
  '下班走了一条没走过的路，发现一家只卖纽扣的店。': [
    'I took a new way home and found a shop that sells nothing but buttons.',
    'いつもと違う道で帰ったら、ボタンだけのお店を見つけた。',
  ],
  '今天有个小朋友问我，大人几点睡觉。我没答上来。': [
    'A child asked me when grown-ups go to bed. I had no answer.',
    '子どもに「大人は何時に寝るの」と聞かれて、答えられなかった。',
  ],
  '雨停了以后，路边的水洼里有一整片晚霞。': [
    'After the rain there was a whole sunset in a puddle.',
    '雨上がりの水たまりに、夕焼けがまるごと入っていた。',
  ],
  '帮邻居浇了一周的花，她回来说花都胖了。': [
    'I watered my neighbor’s plants for a week. She says they’ve put on weight.',
    '隣の人の花に1週間水をやったら「みんな太ったね」と言われた。',
  ],
  '今天的外卖里多了一张纸条：祝你有好胃口，也有好心情。': [
    'There was a note in my takeout: “Enjoy the food, and the evening.”',
    '出前の袋に「おいしく食べて、いい夜を」というメモが入っていた。',
  ],
  '学了一句新的外语，意思是“没关系，反正还早”。': [
    'I learned a phrase in a new language. It means “never mind, it’s early”.',
    '新しい言葉をひとつ覚えた。「大丈夫、まだ早いから」という意味。',
  ],
  '修好了卡了半年的抽屉，里面是半年前找的那把剪刀。': [
    'I finally fixed the drawer that was stuck for months. Inside were the scissors I’d been looking for.',
    '半年開かなかった引き出しを直したら、半年探していたはさみが出てきた。',
  ],
  '我对着空房间说了声“我回来了”，隔壁有人应了一句“欢迎回来”。': [
    'I said “I’m home” to an empty apartment, and somebody next door answered “welcome back”.',
    '誰もいない部屋に「ただいま」と言ったら、隣から「おかえり」と返ってきた。',
  ],
  '跑步的时候被一位老奶奶超过了，她还回头给我加油。': [
    'An old lady overtook me while I was jogging, and turned around to cheer me on.',
    'ジョギング中におばあさんに抜かれた。振り返って応援までしてくれた。',
  ],
  '早餐店的叔叔看我一眼就说：“老样子？”我终于有老样子了。': [
    'The man at the breakfast place looked at me and said: “The usual?” I have a usual now!',
    '朝ごはんの店で「いつもの？」と聞かれた。ついに私にも「いつもの」ができた。',
  ],
  '风把邻居的被单吹到了我家阳台，像来做客。': [
    'The wind blew my neighbor’s sheet onto my balcony, like a guest.',
    '風で隣のシーツがうちのベランダに飛んできた。お客さんみたいに。',
  ],
  '我在公园的长椅上睡着了，醒来身边多了一只也在睡的猫。': [
    'I dozed off on a park bench and woke up next to a sleeping cat.',
    '公園のベンチでうとうとして、起きたら隣で猫も寝ていた。',
  ],
  '整理书架，翻到一封写给自己却忘了拆的信。': [
    'While tidying my shelf I found a letter I’d written to myself and never opened.',
    '本棚を片づけていたら、自分あての開け忘れた手紙が出てきた。',
  ],
  '今天的晚饭是和爸爸视频着一起做的，他那边糊了。': [
    'Dad and I cooked the same dinner over video. His got burnt.',
    '父とビデオ通話しながら同じ夕飯を作った。向こうは焦げたらしい。',
  ],
  '我数了数，从家到车站一共有九棵会开花的树。': [
    'I counted: nine trees between my door and the station will blossom.',
    '数えてみたら、家から駅までに花の咲く木が9本あった。',
  ],
  '有只鸽子跟着我过了马路，走的是斑马线。': [
    'A pigeon crossed the road with me. It used the crosswalk.',
    '鳩が一緒に道を渡ってきた。ちゃんと横断歩道を。',
  ],
  '终于把那条织了两年的围巾织完了，春天也到了。': [
    'I’ve finally finished the scarf I started two years ago. It’s spring now.',
    '2年がかりのマフラーがやっと編み上がった。もう春だけど。',
  ],
  '邮递员说我的名字很好听，他每天要念几百个名字。': [
    'The mailman says I have a nice name. He reads hundreds a day.',
    '郵便屋さんに名前をほめられた。毎日何百人分も読んでいる人に。',
  ],
  '在二手店买了一台收音机，打开的时候正好在放我喜欢的歌。': [
    'I bought a second-hand radio. When I switched it on, it was playing my favorite song.',
    '中古のラジオを買った。つけたら、ちょうど好きな曲が流れていた。',
  ],
  '停电了半小时，整层楼的人都出来聊天了。': [
    'The power was out for half an hour, and the whole floor came out to chat.',
    '30分停電して、同じ階の人がみんな廊下に出ておしゃべりした。',
  ],
  '我把行程表上的“待办”改成了“想办”，一下子轻松了。': [
    'I renamed my “to do” list “would like to do”. It feels much lighter.',
    '「やることリスト」を「やりたいことリスト」に変えたら、急に軽くなった。',
  ],
  '给花瓶换水的时候，发现它偷偷多开了一朵。': [
    'Changing the water in the vase, I noticed one more flower had quietly opened.',
    '花びんの水を替えたら、こっそりもう一輪咲いていた。',
  ],
  '出租车司机一路给我讲他女儿的画，下车前还给我看了照片。': [
    'The taxi driver told me all about his daughter’s paintings, and showed me one before I got out.',
    'タクシーの運転手さんが娘さんの絵の話をずっとしてくれて、最後に写真も見せてくれた。',
  ],
  '今天穿了两只不一样的袜子，开会的时候发现老板也是。': [
    'I wore mismatched socks today. In the meeting I saw that my boss did, too.',
    '左右違う靴下で出かけた。会議で見たら、上司もそうだった。',
  ],
  '我家的门铃坏了，朋友在楼下唱歌叫我。': [
    'My doorbell is broken, so my friend stood outside and sang.',
    '呼び鈴が壊れていて、友だちが下から歌って呼んでくれた。',
  ],
  '跟着视频学折纸，折出来一只谁也认不出的动物。': [
    'I followed an origami video and made an animal nobody can identify.',
    '動画を見て折り紙をしたら、誰にもわからない動物ができた。',
  ],
  '路口的红灯特别长，我和对面的陌生人一起打了个哈欠。': [
    'The light was red for so long that a stranger across the road and I yawned together.',
    '赤信号が長くて、向かい側の知らない人と同時にあくびをした。',
  ],
  '今天第一次听清了窗外那只鸟在唱什么，是三个音。': [
    'For the first time I really listened to the bird outside. It sings three notes.',
    '窓の外の鳥の歌を初めてちゃんと聞いた。3つの音だった。',
  ],
  '小时候的牙刷杯还在妈妈家，旁边放着一支新牙刷。': [
    'My childhood toothbrush mug is still at Mom’s, with a new toothbrush in it.',
    '実家に子どものころのコップがまだあって、新しい歯ブラシが立ててあった。',
  ],
  '我把最后一块蛋糕留给了室友，她也给我留了一块。': [
    'I left the last piece of cake for my roommate. She’d saved one for me, too.',
    '最後のケーキをルームメイトに残したら、向こうも私の分を残してくれていた。',
  ],
  '地图说步行十分钟，我走了四十分钟，看了三家店和一条河。': [
    'The map said ten minutes on foot. It took me forty, with three shops and a river.',
    '地図では徒歩10分。お店3軒と川を見ていたら、40分かかった。',
  ],
  '楼道的灯坏了很久，今天有人贴了一颗夜光星星。': [
    'The hallway light has been broken for ages. Today somebody stuck a glowing star on it.',
    'ずっと切れている廊下の電球に、誰かが光る星を貼ってくれた。',
  ],
  '我终于敢在理发店说“其实我想再短一点”。': [
    'I finally dared to tell the hairdresser: “Actually, a little shorter, please.”',
    '美容院で初めて「もう少し短く」と言えた。',
  ],
  '菜市场有人吵架，最后一起笑了，还互相送了葱。': [
    'Two people were arguing at the market. In the end they laughed and swapped vegetables.',
    '市場でけんかしていたふたりが、最後は笑ってねぎを交換していた。',
  ],
  '今天的作业是教奶奶发语音，她发的第一条是一段咳嗽。': [
    'I taught Grandma to send voice messages. Her first one was a cough.',
    'おばあちゃんにボイスメッセージを教えた。第一声は、せきばらいだった。',
  ],
  '在车站捡到一只手套，我把它挂在栏杆上，像在跟大家打招呼。': [
    'I found a glove at the station and hung it on the railing. Now it waves at everybody.',
    '駅で手袋を拾って手すりにかけた。みんなに手を振っているみたい。',
  ],
  '咖啡师把我的名字写错了，错得很好听，我决定用一天。': [
    'The barista got my name wrong, but it sounded so nice that I kept it for the day.',
    'カフェで名前を間違えられた。響きがよかったので、今日一日はそれでいく。',
  ],
  '我的影子今天特别长，走在前面，像是认识路。': [
    'My shadow was so long today. It walked ahead as if it knew the way.',
    '今日は影がとても長くて、道を知っているみたいに前を歩いていた。',
  ],
  '晚上煮汤圆，数来数去多了一个，就当有客人来过。': [
    'I made dumplings tonight and there was one too many. Let’s say I had a guest.',
    '夜にお団子をゆでたら、ひとつ多かった。お客さんの分ということで。',
  ],
  '考驾照第四次，终于过了，教练比我先哭。': [
    'I passed my driving test on the fourth try. My instructor cried before I did.',
    '4回目でやっと運転免許が取れた。先に泣いたのは教官だった。',
  ],
  '冰箱上的磁铁掉了一地，我重新拼成了一句“早点回家”。': [
    'All my fridge magnets fell off. I put them back as “come home early”.',
    '冷蔵庫のマグネットが全部落ちたので「早く帰っておいで」と並べなおした。',
  ],
  '健身房的人问我练什么，我说练“来了”。': [
    'Somebody at the gym asked what I train. “Showing up,” I said.',
    'ジムで何を鍛えているのか聞かれて「来ること」と答えた。',
  ],
  '今天教室的黑板上留着一句：“值日生辛苦了。”': [
    'Somebody had left a line on the blackboard: “Thank you for cleaning up.”',
    '黒板に「日直さん、おつかれさま」と書き残してあった。',
  ],
  '我终于和楼下的保安叔叔说上话了，原来他会吹萨克斯。': [
    'I finally talked to the night guard downstairs. He plays the saxophone!',
    '下の警備員さんと初めて話した。サックスが吹けるらしい。',
  ],
  '出门忘带耳机，才发现这条街有自己的声音。': [
    'I forgot my earphones and found out that my street has a sound of its own.',
    'イヤホンを忘れて出かけたら、この通りにも自分の音があると気づいた。',
  ],
  '收拾行李的时候，猫坐进了箱子，意思很明确。': [
    'While I was packing, the cat sat down in the suitcase. Message received.',
    '荷造りをしていたら、猫がスーツケースに座った。言いたいことはよくわかった。',
  ],
  '今天的云飘得很快，我坐在草地上给它们起名字。': [
    'The clouds were in a hurry today. I sat in the grass and gave them names.',
    '雲が急いでいたので、芝生に座って名前をつけてあげた。',
  ],
  '朋友的孩子说长大要当“周末”。': [
    'My friend’s little girl wants to be “the weekend” when she grows up.',
    '友だちの子どもの将来の夢は「週末」だそうです。',
  ],
  '我把手表摘了一天，饿了吃，困了睡，居然什么也没耽误。': [
    'I took off my watch for a day. Ate when hungry, slept when tired, and missed nothing.',
    '一日だけ時計を外してみた。お腹がすいたら食べて、眠くなったら寝て、それで何も困らなかった。',
  ],
  '在河边看见有人钓鱼，钓了一下午，走的时候跟河说了谢谢。': [
    'A man fished all afternoon and caught nothing. When he left, he thanked the river.',
    '川で一日釣りをしていた人が、1匹も釣れずに、川にお礼を言って帰っていった。',
  ],
  '换了新枕头，昨晚的梦都宽敞了一些。': [
    'I have a new pillow, and last night’s dreams had more room.',
    '枕を新しくしたら、昨日の夢は少し広々としていた。',
  ],
  '有人在超市问我哪种酱油好，我认真得像在答辩。': [
    'A stranger asked me which soy sauce is best. I answered as if it were an exam.',
    'スーパーで「どのしょうゆがいい？」と聞かれて、面接みたいに真剣に答えた。',
  ],
  '我把“改天”写进了日历，就定在下周三。': [
    'We always say “some day”. I’ve put it in my calendar: next Wednesday.',
    '「いつか」をカレンダーに書きこんだ。来週の水曜日に決めた。',
  ],
  '清晨五点的街上，送牛奶的车和我都亮着一盏小灯。': [
    'Five in the morning, and nobody about but the milk truck and me, each with a little light.',
    '朝5時の街。牛乳屋さんの車と私だけが、小さな明かりをつけていた。',
  ],
  '刚搬来的邻居敲门借盐，还回来的是一盘饺子。': [
    'The new neighbor borrowed some salt and returned a plate of dumplings.',
    '越してきたお隣さんに塩を貸したら、餃子になって返ってきた。',
  ],
  '今天终于分清了哪个开关管哪盏灯，住了三年。': [
    'Today I finally learned which switch belongs to which lamp. I’ve lived here for three years.',
    'どのスイッチがどの明かりか、今日やっと覚えた。住んで3年になる。',
  ],
  '有个小女孩把泡泡吹到了我脸上，然后说“送你的”。': [
    'A little girl blew a soap bubble right in my face and said: “That’s for you.”',
    '女の子がシャボン玉を私の顔に吹いて「あげる」と言った。',
  ],
  '博物馆里最受欢迎的不是名画，是那张软沙发。': [
    'The most popular thing in the museum wasn’t a painting. It was the soft sofa.',
    '美術館でいちばん人気だったのは、名画ではなく、ふかふかのソファだった。',
  ],
  '我的植物朝着窗户长歪了，我给它转了个身，它好像有点不高兴。': [
    'My plant leans toward the window. I turned it around, and I think it’s mad at me.',
    '窓のほうへ傾いた鉢植えを回してあげたら、ちょっとむっとしていた。',
  ],
  '今天一共说了七次“早上好”，每次都有人回。': [
    'I said “good morning” seven times today, and somebody answered every time.',
    '今日は「おはよう」を7回言って、7回とも返ってきた。',
  ],
})

/**
 * The second paragraph, picked by (at + round) % 13. News 0 joins the first event with the first
 * thought; news 90 is the first event again, now in round 1, with the second thought; news 95 is
 * the sixth event with the seventh thought. A thought meets each event and each sight in turn, so
 * it must fit them all and refer to nothing in particular. Adding or removing an entry changes how
 * the stored count splits into place and round, so pairs that were already told may come again
 * sooner.
 */
export const THOUGHTS = spokenTexts({
  '你今天遇到了什么小事？': ['What little thing happened to you today?', 'あなたの今日の小さな出来事は？'],
  '就想找个人说一声。': ['I just wanted to tell somebody.', '誰かに話したくなりました。'],
  '原来开心可以这么小。': ['It takes so little to be happy.', 'うれしいことって、こんなに小さくていいんだ。'],
  '写下来，免得明天忘了。': ['I’m writing it down before I forget.', '忘れないうちに書いておく。'],
  '如果是你，会怎么做？': ['What would you have done?', 'あなたならどうする？'],
  '今晚应该会睡得很好。': ['I think I’ll sleep well tonight.', '今夜はよく眠れそう。'],
  '讲给你听，算是分你一半。': ['Now half of it is yours.', '話したから、半分はあなたのもの。'],
  '这种日子，多来几天也可以。': ['I wouldn’t mind more days like this.', 'こんな日なら、何日あってもいい。'],
  '有没有人也这样？': ['Anybody else?', '同じような人、いますか。'],
  '忽然觉得，一切都来得及。': ['Suddenly it feels like there’s time for everything.', 'ふと、何でも間に合う気がした。'],
  '你那边今天怎么样？': ['How was it where you are?', 'そっちは今日、どうだった？'],
  '我笑了一路。': ['I smiled all the way home.', '帰り道、ずっとにやけていた。'],
  '好了，轮到你讲了。': ['Now it’s your turn.', 'さあ、次はあなたの番。'],
})

/** For moments: what one can see in a picture. */
const seen = (scene: Scene, zh: string, en: string, ja: string): readonly [Spoken, Scene] => [spoken(zh, en, ja), scene]

/**
 * Told in this order, each with the scene that its photo shows, so the words must suit that scene.
 * There are 16, which with 13 thoughts gives 208 different posts: sight 0 goes with the first
 * thought, and sight 16 is the same cat with the second. Cat, coffee and moon appear twice with
 * different words. They stand apart in the list, also where its end meets its start, so the same
 * scene never comes twice in a row; keep that when adding one. `nextSight` takes each entry apart
 * as words, then scene.
 */
export const SEEN = [
  seen(
    'cat',
    '它在我的键盘上写了一封信，全是 j。',
    'She wrote a letter on my keyboard. It’s all j.',
    '猫がキーボードで手紙を書いてくれた。全部 j。',
  ),
  seen(
    'coffee',
    '第二杯，因为第一杯是闭着眼睛喝的。',
    'My second cup. I slept through the first.',
    '2杯目。1杯目は目をつぶって飲んだので。',
  ),
  seen(
    'sea',
    '海今天心情很好，一直在鼓掌。',
    'The sea is in a good mood today. It won’t stop clapping.',
    '今日の海はごきげん。ずっと拍手している。',
  ),
  seen(
    'mountains',
    '山一直在那儿，是我来晚了。',
    'The mountain was always here. I’m the one who’s late.',
    '山はずっとここにいた。遅れてきたのは私。',
  ),
  seen(
    'forest',
    '走进树林，手机自己安静了。',
    'I walked into the woods, and my phone went quiet by itself.',
    '森に入ったら、スマホが勝手に静かになった。',
  ),
  seen('snow', '第一个脚印，归我了。', 'The first footprint is mine.', '最初の足あとは、いただきました。'),
  seen('moon', '月亮打卡，今天也准时。', 'The moon, right on time again.', '月、今日も定刻どおり。'),
  seen(
    'city',
    '万家灯火里，有一盏在等外卖。',
    'A thousand lit windows, and one of them is waiting for pizza.',
    '街の明かりのひとつは、出前を待っている私。',
  ),
  seen(
    'books',
    '买书如山倒，读书如抽丝。',
    'I buy books by the pile and read them by the page.',
    '本は山ほど買って、1ページずつ読む。',
  ),
  seen('flowers', '送给自己的，不需要理由。', 'From me, to me. No reason needed.', '自分から自分へ。理由はいらない。'),
  seen(
    'train',
    '窗外的田野跑得比我的心事快。',
    'The fields outside run faster than my thoughts.',
    '窓の外の畑が、考えごとより速く走っていく。',
  ),
  seen('vinyl', '沙沙声也是歌的一部分。', 'The crackle is part of the song.', 'ぱちぱち鳴るのも、曲のうち。'),
  seen(
    'beach',
    '鞋子里的沙，算是纪念品。',
    'The sand in my shoes counts as a souvenir.',
    '靴の中の砂は、おみやげということで。',
  ),
  seen(
    'cat',
    '房租是我付的，沙发是它的。',
    'I pay the rent. He owns the sofa.',
    '家賃を払うのは私、ソファの持ち主は猫。',
  ),
  seen(
    'coffee',
    '和自己约了个会，准时到场。',
    'I had a date with myself. We were both on time.',
    '自分とお茶の約束。ふたりとも時間ぴったり。',
  ),
  seen(
    'moon',
    '失眠的好处，是见过每一种月亮。',
    'Not sleeping has one good side: I’ve met every moon.',
    '眠れない夜のいいところ。いろんな月に会える。',
  ),
] as const
