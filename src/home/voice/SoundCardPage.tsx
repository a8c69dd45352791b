/*
 * Draws the page of the voice card: the recorder once the card is loaded, and below it the button
 * that hands in. All state is in the `SoundCardController`; the views here read its reactive
 * values and pass its methods on as handlers.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ImageButton, MainButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { LoadableView } from '../../ui/LoadableView'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { SoundCardController } from './SoundCardController'
import { VoiceDraftCard } from './VoiceDraftCard'

export default screen(
  (page: Layer<any>) => new SoundCardController(page),
  (voice) => <SoundCardPage voice={voice} />,
)

/**
 * The button is absent until the card is known, and also while an approved card has no new
 * recording beside it. With a new recording it is live and says "submit". Without one it is dimmed
 * and has no handler, and says "in review" if the card is waiting.
 */
const SoundCardPage = ({ voice }: { voice: SoundCardController }) => (
  <div class="flex h-full flex-col">
    <AppNavBar
      title={tr('声音卡片')}
      onBack={voice.leave}
      actions={<ImageButton source="assets/icons/nav_more.png" label={tr('更多')} onTap={voice.showOptions} />}
    />
    <LoadableView of={voice.card}>{() => <Recorder voice={voice} />}</LoadableView>
    <footer class="px-20 pb-safe">
      {voice.card.value && !(voice.isApproved.value && !voice.submit.value) && (
        <MainButton class={`w-full ${voice.submit.value ? '' : 'opacity-50'}`} onTap={voice.submit.value}>
          {voice.isInReview.value && !voice.submit.value ? tr('审核中') : tr('提交')}
        </MainButton>
      )}
    </footer>
  </div>
)

/**
 * The avatar sits across the top edge of the card: it starts at 10 and is 72 high, so its middle
 * is at 10 + 36 = 46, which is the `pt-46` above the card. Change these numbers together.
 */
const Recorder = ({ voice }: { voice: SoundCardController }) => (
  <div class="scroll-area relative min-h-0 flex-1 px-20 pt-46 pb-20">
    <VoiceDraftCard
      draft={voice.draft}
      labels={{ stop: tr('录制中，点击结束录音') }}
      isApproved={voice.isApproved.value}
    >
      <p class="text-[0.78em] font-semibold text-white/70">{tr('用声音让他人更懂你，你可以')}</p>
      <p class="pt-8 leading-snug font-semibold">
        {tr('唱段拿手的歌、介绍下你的爱好、分享好玩的事、读段温暖的句子...')}
      </p>
    </VoiceDraftCard>
    <span class="absolute top-10 left-1/2 -translate-x-1/2">
      <UserAvatar user={voice.me.value} size={72} borderWidth={2} borderColor="#1f1628" onTap={null} />
    </span>
  </div>
)
