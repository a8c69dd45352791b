/*
 * Shows emoji in tabs, one for each group of the JSON file, above a row with the tab bar and a
 * delete key. A pick goes into the text through the input bar and to the front of a list in local
 * storage. That list is copied into `recent` when the panel opens, and the first tab shows the
 * copy above its own group.
 */
import { Controller } from '../../../core/Controller'
import { LocalStore } from '../../../core/LocalStore'
import { computed, reactive } from '../../../core/reactive'
import { screen } from '../../../core/Slot'
import { tr } from '../../../core/translations'
import { whenTrue } from '../../../core/whenTrue'
import { TabController } from '../../tabs/TabController'
import { TabPageView } from '../../tabs/TabPageView'
import { WaveTabBar } from '../../tabs/WaveTabBar'
import { DeleteKey } from './DeleteKey'
import emoji from './emoji.json' with { type: 'json' }
import type { InputBarController } from './InputBarController'

/**
 * Each group is one string with single spaces between its emoji; a double space would give an
 * empty button.
 */
const groups = emoji.map((group) => group.split(' '))
/**
 * A group is labelled by its first emoji, so none may be empty.
 */
const tabLabels = groups.map(([first]) => first!)
const MAX_RECENT = 16

class EmojiPanelController extends Controller {
  readonly tabs = this.own(new TabController())
  /** As they were when the panel was opened: none moves away under the finger. */
  readonly recent = reactive<readonly string[]>([])

  constructor(readonly bar: InputBarController<any>) {
    super()
    const isOpen = computed(() => bar.panel.value === 'emoji')
    // Picking does not touch `recent`; only this copy, made as the panel becomes the emoji one,
    // brings new picks into view.
    this.own(whenTrue(isOpen, () => void (this.recent.value = recentEmoji())))
  }

  pick = (one: string) => {
    this.bar.insert(one)
    // Read from storage again, not from `recent`, which lacks what was picked since opening.
    // Taking the emoji out first moves it to the front without a double: with A B C stored,
    // picking C leaves C A B. A new one added to 16 pushes out the last.
    const others = recentEmoji().filter((other) => other !== one)
    LocalStore.put('recent_emoji', [one, ...others].slice(0, MAX_RECENT).join(' '))
  }
}

/**
 * Nothing stored yet gives an empty list, and the heading for recent emoji is then left out.
 */
const recentEmoji = () => LocalStore.get('recent_emoji')?.split(' ') ?? []

export default screen(
  (bar: InputBarController<any>) => new EmojiPanelController(bar),
  (panel) => <EmojiPanel panel={panel} />,
)

const EmojiPanel = ({ panel }: { panel: EmojiPanelController }) => (
  <div class="flex size-full flex-col">
    <TabPageView tabs={panel.tabs}>
      {groups.map((group, at) => (
        <div key={at} class="scroll-area h-full px-8">
          {at === 0 && panel.recent.value.length > 0 && (
            <>
              <h3 class="px-8 pt-4 text-12 text-muted">{tr('最近使用')}</h3>
              <EmojiGrid emoji={panel.recent.value} onPick={panel.pick} />
              <hr class="mx-8 my-4 border-white/10" />
            </>
          )}
          <EmojiGrid emoji={group} onPick={panel.pick} />
        </div>
      ))}
    </TabPageView>
    <div class="flex border-white/10 border-t px-8 pb-[env(safe-area-inset-bottom)]">
      <WaveTabBar
        tabs={panel.tabs}
        labels={tabLabels}
        size={20}
        align="fill"
        class="h-44 min-w-0 flex-1 [&_.tab]:px-0! [&_.tab]:text-white! [&_.tab]:opacity-[calc(0.6+0.4*var(--near))]"
      />
      <DeleteKey onDelete={panel.bar.deleteBack} />
    </div>
  </div>
)

/**
 * The emoji itself is the key, so a list must not hold the same one twice.
 */
const EmojiGrid = ({ emoji, onPick }: { emoji: readonly string[]; onPick: (one: string) => void }) => (
  <div class="grid grid-cols-8">
    {emoji.map((one) => (
      <button
        key={one}
        type="button"
        class="h-44 rounded-12 text-26 large:text-[9cqw] active:bg-white/10"
        onClick={() => onPick(one)}
      >
        {one}
      </button>
    ))}
  </div>
)
