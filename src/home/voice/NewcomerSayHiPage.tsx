/*
 * Draws the greeting settings: two tabs, the body of the chosen one once `conf` is loaded, and one
 * button below that serves both. Changing tabs swaps the body, but what was typed or recorded
 * survives, because it lives in the controller. The button's words follow the tab, and its action
 * is whatever `submit` holds.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { weightedTextLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import { ImageButton, MainButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { TextArea } from '../../ui/input/TextArea'
import { LoadableView } from '../../ui/LoadableView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { NewcomerSayHiController, VOICE_TAB } from './NewcomerSayHiController'
import { showNewcomerSayHiAlert } from './showNewcomerSayHiAlert'
import { SmallButton, VoiceDraftCard } from './VoiceDraftCard'

/**
 * Counted by `weightedTextLength`, so it is not simply a number of characters.
 */
const LONGEST_HELLO = 200

export default screen(
  (page: Layer<any>) => new NewcomerSayHiController(page),
  (hello) => <NewcomerSayHiPage hello={hello} />,
)

/**
 * `submit` decides both the look and the action of the button: when it is null, the button is at
 * half opacity and has no handler. It becomes null again as soon as a change is undone or handed
 * in.
 */
const NewcomerSayHiPage = ({ hello }: { hello: NewcomerSayHiController }) => (
  <div class="flex h-full flex-col">
    <AppNavBar
      title={tr('新人打招呼设置')}
      onBack={hello.leave}
      actions={
        <ImageButton
          source="assets/icons/sayhi_help.png"
          label={tr('新人推荐')}
          onTap={() => showNewcomerSayHiAlert(true)}
        />
      }
    />
    <WaveTabBar
      class="h-48 shrink-0 px-20"
      align="fill"
      tabs={hello.tabs}
      labels={[tr('语音招呼'), tr('文字招呼')]}
      note={(at) => at === VOICE_TAB && <RecommendedMark />}
    />
    <div class="scroll-area min-h-0 flex-1 px-20 pt-12 pb-20">
      <LoadableView of={hello.conf}>
        {() => (hello.isVoiceShown ? <VoiceHello hello={hello} /> : <WrittenHello hello={hello} />)}
      </LoadableView>
    </div>
    <footer class="px-20 pb-safe text-center text-12 text-balance text-muted">
      <MainButton class={`mb-10 w-full ${hello.submit.value ? '' : 'opacity-50'}`} onTap={hello.submit.value}>
        {hello.isVoiceShown ? tr('提交语音') : tr('提交文字')}
      </MainButton>
      {tr('语音和文字招呼都有的情况下优先会使用语音招呼哦~')}
    </footer>
  </div>
)

/**
 * With the `large` variant the mark is taken out of sight, but screen readers still read it.
 */
const RecommendedMark = () => (
  <span class="block large:sr-only rounded-8 rounded-es-none bg-accent px-6 text-10 leading-14 font-semibold whitespace-nowrap text-white">
    {tr('推荐 ')}
  </span>
)

/**
 * The "in review" label belongs to the stored voice, so it gives way once there is a new
 * recording, which can be played as usual. Clearing is offered for an approved voice only.
 */
const VoiceHello = ({ hello }: { hello: NewcomerSayHiController }) => (
  <VoiceDraftCard
    draft={hello.draft}
    labels={hello.isInReview.value && !hello.draft.recording.value ? { play: tr('审核中') } : {}}
    isApproved={hello.isApproved.value}
    action={hello.isApproved.value && <SmallButton icon="audio_delete" label={tr('清除')} onTap={hello.clearVoice} />}
  >
    <p class="leading-snug font-semibold">{tr('用声音展现魅力，第一句话就抓住对方的心')}</p>
  </VoiceDraftCard>
)

/**
 * Passes the reactive `hello.text` itself and not its current value, so the field and the
 * controller share one text, and `submit` reacts to it.
 */
const WrittenHello = ({ hello }: { hello: NewcomerSayHiController }) => (
  <>
    <p class="pb-16 text-16 leading-snug font-semibold">{tr('一句好招呼，能让对方更有兴趣回复你，提高互动机会哦~')}</p>
    <TextArea
      value={hello.text}
      maxLength={LONGEST_HELLO}
      lengthOf={weightedTextLength}
      placeholder={tr('输入你的文字打招呼内容')}
      isOneParagraph
    />
  </>
)
