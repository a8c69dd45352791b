/*
 * Opens as the first of the two advice dialogs, with a button that stays locked for three seconds.
 * A tap on it then tracks the click and closes the dialog with `true`. `showBalloonSendPreTips`
 * goes on to the second dialog only after that answer; any other way out ends the advice.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { SendTipsCard, SendTipsController, TopicTag } from './SendTipsCard'
import { SmallFace } from './SmallFace'

/** Shows what kind of letters nobody answers. */
export default screen(
  (dialog: Layer<undefined, boolean>) => new SendTipsController(dialog, 3),
  (tips) => <BalloonSendPreTipsDialog tips={tips} />,
)

/**
 * Passed on untranslated, because `TopicTag` calls `tr` itself. The letters below are translated
 * where they are drawn.
 */
const BAD_TOPICS: readonly AppText[] = ['低俗骚扰', '垃圾信息', '几个字']
const BAD_LETTERS: readonly AppText[] = ['无聊', '来个人', '看看看', '+V***', '聊**的来', '¥#']

const BalloonSendPreTipsDialog = ({ tips }: { tips: SendTipsController }) => (
  <SendTipsCard tips={tips} label={tr('我想收到更多回复')} onRead={() => trackEvent('hot_balloon_want_more_click')}>
    <h3 class="text-14 font-semibold">{tr('这些内容都石沉大海无人回复…')}</h3>
    <p class="flex flex-wrap gap-8">
      {BAD_TOPICS.map((topic) => (
        <TopicTag key={topic} isGood={false}>
          {topic}
        </TopicTag>
      ))}
    </p>
    <div class="flex gap-8">
      <SmallFace index={0} size={36} />
      <p class="flex flex-1 flex-wrap gap-8 rounded-16 rounded-ss-[4px] bg-[#f6e9da] p-12 text-12">
        {BAD_LETTERS.map((letter) => (
          <span key={letter} class="rounded-8 bg-white px-8 py-4 text-[#8d7b70]">
            {tr(letter)}
          </span>
        ))}
      </p>
    </div>
  </SendTipsCard>
)
