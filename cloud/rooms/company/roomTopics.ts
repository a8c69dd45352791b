import type { Topic } from '../../messages/talkWords'
import { spokenTexts } from '../../spoken'

/** What people write to those who sit in a room with them. In a chat the same words would mean something else, or nothing. */
export const ROOM_TOPICS: readonly Topic[] = [
  {
    sign: /(你们|大家).{0,3}(聊|说|讲)(些|点)?(什么|啥)|what (are|r) (you|u)( \w+)? (talking|chatting) about|何の話/i,
    answers: spokenTexts({
      '东一句西一句的，你来得正好': [
        'A bit of everything. You’re just in time',
        'いろいろだよ。ちょうどいいところに来たね',
      ],
      '早就跑题了，你来起个头吧': [
        'We’ve lost track ourselves. You pick something',
        '脱線しちゃった。次の話題、お願いしていい？',
      ],
    }),
  },
  {
    sign: /(可以|能|能不能|想|怎么).{0,3}(上麦|加入|一起聊)|(can|may|could) i (join|talk|sit)|how (can|do) i (join|talk)|(混ざ|まざ|入)って(も)?いい|どうやって話/i,
    answers: spokenTexts({
      '来呀，点一个空位就能说话': ['Please do. Tap a free seat and talk', 'どうぞ。空いてる席をタップすれば話せるよ'],
      '当然，旁边的位置还空着': ['Of course, there’s a seat free', 'もちろん。席、空いてるよ'],
    }),
  },
  {
    sign: /这(里|儿|个?房间)?是个?(什么|啥)(房间|地方|[?？]|$)|这(里|儿|个?房间)是?(干嘛|干什么|做什么)|what.{0,5} this (room|place)|ここは?(何|どんな)|何(の|をする)(部屋|ルーム|ところ)/i,
    answers: spokenTexts({
      '就是坐坐、说说话的地方': ['Just a place to sit and talk', 'のんびり話すところだよ'],
      '想说什么都行，只听也行': ['Say what you like, or just listen', '何を話してもいいし、聞いてるだけでもいいよ'],
    }),
  },
  {
    sign: /^.{0,4}安静[啊呀哦了]?[。!！?？~…]*$|(没人|都不)说话|(so|very|too) quiet( (in )?here)?\W*$|quiet (in )?here|(nobody|no one).{0,4}talking|^.{0,3}静か(だ|です)?ね|誰も話/i,
    answers: spokenTexts({
      '那你说一句，就热闹了': ['Say something, and it won’t be', '何か言ってくれたら、にぎやかになるよ'],
      安静一会儿也挺舒服的: ['A little quiet is nice, too', '静かな時間も、いいものだよ'],
    }),
  },
  {
    sign: /听不(清|见|到)|^(好|有点|是不是)?卡(了|死|吗)|没(有)?声音|can.?t hear|no sound|lagging|breaking up|聞こえない|音が(出ない|途切)/i,
    answers: spokenTexts({
      '我这边是好的，你退出去再进来试试？': [
        'It’s fine here. Try leaving and coming back in?',
        'こっちは大丈夫。一度出て、入り直してみる？',
      ],
    }),
  },
  {
    sign: /(刚才|刚刚).{0,5}(什么|啥|谁)|再说一遍|(what|who) (did|was|just).{0,8}(say|said|talking)|say (that|it) again|もう一(回|度)言って|今(の)?(誰|なんて)/i,
    answers: spokenTexts({
      '没什么要紧的，就是闲聊': ['Nothing important, we’re just chatting', 'たいしたことじゃないよ、ただのおしゃべり'],
      我也听漏了半句: ['I missed half of it, too', '私も半分聞きのがした'],
    }),
  },
  {
    sign: /^我?(又|洗完)?回来(了|啦)|^(来(了|啦))+[!！~。]*$|^(ok |okay |hey |hi )?i.?m back\b(?! (home|pain|at))|ただいま|^戻った/i,
    answers: spokenTexts({
      '欢迎回来，位置还给你留着': ['Welcome back! We kept your place', 'おかえり。席、とっておいたよ'],
      回来得正好: ['Good timing', 'ちょうどいいところに'],
    }),
  },
  {
    sign: /唱(一|首|个|吧)|点歌|\bsing (something|us|for|a|one)\b|歌って/i,
    answers: spokenTexts({
      '我一唱就跑调，你先来一首？': ['I can’t hold a tune. You first?', '音痴なんだ。先に歌ってくれる？'],
      '再喝口水，说不定就敢唱了': [
        'One more sip of water, and I might dare',
        'もうちょっと水を飲んだら、勇気が出るかも',
      ],
    }),
  },
  {
    sign: /喜欢(这里|这儿|这个房间|你们)|(love|like) (this room|it here)|(good|nice) vibes|you guys are|ここが?好き|楽しい(な|ね|です)?[!！。]*$/i,
    answers: spokenTexts({
      那就常来坐坐: ['Then come by often', 'じゃあ、いつでもまた来てね'],
      你来了更热闹: ['It’s livelier with you here', 'あなたが来て、もっとにぎやかになったよ'],
    }),
  },
]
