/*
 * Shows sample letters scrolling upwards, each with a writer's face, a line about its answers and
 * four readers' faces. `SendTipsController` locks the button for five seconds, and a tap on it
 * then closes the dialog with `true`, which `showBalloonSendPreTips` returns as read to the end.
 * The faces come from one shared set of thirty, dealt out by the position of a letter in the list.
 */
import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { MarqueeTicker } from '../../ui/marquee/MarqueeTicker'
import { SendTipsCard, SendTipsController, TopicTag } from './SendTipsCard'
import { SmallFace } from './SmallFace'

/** Shows letters that got many answers. */
export default screen(
  (dialog: Layer<undefined, boolean>) => {
    // Stored as the dialog is set up, so one that is closed before the countdown ends counts as
    // shown too.
    LocalStore.put('has_shown_balloon_strong_guide', true)
    return new SendTipsController(dialog, 5)
  },
  (tips) => <BalloonSendTipsDialog tips={tips} />,
)

const GOOD_TOPICS: readonly AppText[] = ['内容真诚', '分享趣事', '多说两句', '倾诉情感', '此刻心情', '游戏搭子']
/**
 * Each entry holds a letter and the line about its answers; `as const` keeps them pairs of literal
 * texts. The letter is also the key of its row, so no two may be alike.
 */
const GOOD_LETTERS = [
  [
    '救命！单排太坐牢了，队友要么摆烂要么沟通不了😭 找个固定搭子，最好能开麦交流，我心态稳、会配合，来个靠谱的一起上分呀～打瓦王者都可以！！',
    '等13人收到并回复了热气球',
  ],
  ['特种兵周末两天想去爬山，到底先去泰山还是武功山，能出片就好，给点建议吧', '等9人收到并回复了热气球'],
  [
    '发现一家宝藏小吃摊！老板做的炸淀粉肠外焦里嫩，刷上秘制酱料，香到舔手指，我一口气吃了三根还意犹未尽～hhhh',
    '等18人收到并回复了热气球',
  ],
  [
    '最近跟对象总因为小事吵架，明明都没恶意，却越说越僵，现在都有点不敢轻易开口了。不想听大道理，就想找个人共情一下',
    '等15人收到并回复了热气球',
  ],
  [
    '我好困，快来个人陪我聊聊，立刻马上！要可以秒回的，希望可以发展成固聊，每天分享生活小事，不卡性别',
    '等11人收到并回复了热气球',
  ],
  ['来玩个小问答：\n如果能回到三天前，你最想改变什么？快把答案告诉我，我也分享我的～', '等12人收到并回复了热气球'],
] as const

/**
 * Each letter takes five faces in a row: the third, at index 2, gets 10 to 14. Six letters use up
 * 0 to 29, which leaves no unused face for a seventh.
 */
const BalloonSendTipsDialog = ({ tips }: { tips: SendTipsController }) => (
  <SendTipsCard tips={tips} label={tr('好哒，去升热气球～')} onRead={() => trackEvent('hot_balloon_good_baby_click')}>
    <h3 class="text-14 font-semibold">{tr('他们收到了很多回复…')}</h3>
    <p class="flex flex-wrap gap-8">
      {GOOD_TOPICS.map((topic) => (
        <TopicTag key={topic} isGood>
          {topic}
        </TopicTag>
      ))}
    </p>
    <MarqueeTicker
      class="h-180 mask-[linear-gradient(#000_90%,#0000)]"
      direction="up"
      speed={30}
      startDelayMs={2000}
      resumeDelayMs={2000}
    >
      {GOOD_LETTERS.map(([letter, answers], at) => (
        <GoodLetter key={letter} letter={tr(letter)} answers={tr(answers)} firstFace={5 * at} />
      ))}
    </MarqueeTicker>
  </SendTipsCard>
)

const GoodLetter = ({ letter, answers, firstFace }: { letter: string; answers: string; firstFace: number }) => (
  <div class="flex gap-8 pb-24">
    <SmallFace index={firstFace} size={36} />
    <div class="min-w-0 flex-1">
      <p class="rounded-16 rounded-ss-[4px] bg-[#fbeedd] p-12 text-13 leading-normal whitespace-pre-line">{letter}</p>
      <p class="flex items-center pt-8 text-11 text-[#a08b7c]">
        {[1, 2, 3, 4].map((reader) => (
          <SmallFace key={reader} index={firstFace + reader} size={20} class="-mr-6 border-[1.5px] border-white" />
        ))}
        <span class="pl-14">{answers}</span>
      </p>
    </div>
  </div>
)
