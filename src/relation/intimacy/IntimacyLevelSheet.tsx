/*
 * Shows in a bottom sheet how intimate two people are, with their bands of levels and a button for
 * the next step. The controller loads the pair together with the level settings and puts the
 * answer into a reactive value, from which the components draw. The sheet itself does not carry
 * out what is tapped to move on: it closes with a result, and whoever opened it acts on that.
 * Bands are not part of the pair; they are read from the config service while drawing.
 */
import { Controller } from '../../core/Controller'
import { cachedPerLogin } from '../../core/cachedPerLogin'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr, trCount } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { IntimacyModel, UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { useCenteredChild } from '../../ui/list/useCenteredChild'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { fetchIntimacyLevelDetail } from './intimacyApi'
import { LevelBandCard } from './LevelBandCard'
import { bandIndexAt } from './levelBand'
import type { LevelSheetOpening, LevelSheetResult } from './showIntimacyChatSheet'
import { showIntimacyHelpDialog } from './showIntimacyHelpDialog'
import { wholeDays } from './wholeDays'

/** The intimacy of each pair as it was last loaded: it shows at once, while it is loaded again. */
const seenPair = cachedPerLogin((_pair: string) => reactive<IntimacyModel | null>(null))

/** The sheet with the intimacy level of two people, and what the next levels take. */
class IntimacyLevelController extends Controller {
  /**
   * The key keeps the ids in the order given, so 7 and 9 have another entry than 9 and 7. Without
   * an `otherId` it ends in "undefined", which still is one fixed key for that person. The
   * initializers here read `this.sheet`, so the constructor's parameter property has to be
   * assigned before the fields are set.
   */
  readonly pair = seenPair(`${this.sheet.arguments.userId} ${this.sheet.arguments.otherId}`)
  readonly failure = reactive<ApiResponse<IntimacyModel> | null>(null)
  /** Null: no gifts can be sent from here. */
  readonly upgrade = this.sheet.arguments.canUpgrade ? () => this.sheet.close({ to: 'upgrade' }) : null

  constructor(readonly sheet: Layer<LevelSheetOpening, LevelSheetResult>) {
    super()
    // A pair from an earlier opening can be drawn as it is, so its reload is handed to `later`.
    // Without one there is nothing to show, and loading begins at once.
    if (this.pair.peek()) this.later(0, this.load)
    else void this.load()
  }

  readonly load = this.own(
    upToDate(
      () => {
        const { userId, otherId } = this.sheet.arguments
        // Clearing the failure brings back the loading view when a tap on the failure tries again
        // and there is no pair yet.
        this.failure.value = null
        // The settings are awaited along with the pair, because the bands are read as soon as a
        // pair is there. On a first opening, a pair shown earlier would find no bands and say that
        // there is no level data.
        return Promise.all([fetchIntimacyLevelDetail(userId, otherId), find('IntimacyConfigService').preload()])
      },
      {
        show: ([answer]) => {
          // Only the answer about the pair is looked at. If it fails, the former pair stays, and
          // since the view puts a pair before a failure, the failure appears only when there is no
          // pair.
          if (answer.data) this.pair.value = answer.data
          else this.failure.value = answer
        },
        on: ['relations'],
      },
    ),
  )

  /**
   * The target is the other one of the two: `user2` if `user1` is the person using the app,
   * otherwise `user1`. An existing relation comes first and leads to its nook whatever the level.
   * Without one, level 0 gives "require" and level 1 or more gives "apply"; if the other user is
   * null, the sheet stays open.
   */
  openNextStep = (pair: IntimacyModel) => {
    const user = pair.user1?.userId === find('UserStore').userId ? pair.user2 : pair.user1
    if (pair.relationUnionId) this.sheet.close({ to: 'nook', unionId: pair.relationUnionId })
    else if (user) this.sheet.close({ to: pair.intimacyLevel > 0 ? 'apply' : 'require', user })
  }
}

export default screen(
  (sheet: Layer<LevelSheetOpening, LevelSheetResult>) => new IntimacyLevelController(sheet),
  (levels) => <IntimacyLevelSheet levels={levels} />,
)

function IntimacyLevelSheet({ levels }: { levels: IntimacyLevelController }) {
  const pair = levels.pair.value
  const failure = levels.failure.value
  return (
    <BottomSheetFrame class="min-h-438" background="linear-gradient(#4a2547, #1f1628 60%)">
      <header class="flex h-48 items-center justify-between px-10">
        <ImageButton source="assets/icons/close_simple.png" label={tr('关闭')} onTap={() => levels.sheet.close()} />
        <ImageButton source="assets/icons/sayhi_help.png" label={tr('亲密规则')} onTap={showIntimacyHelpDialog} />
      </header>
      {pair ? (
        <Levels pair={pair} levels={levels} />
      ) : (
        <div class="grid h-340 place-items-center">
          {failure ? (
            <StatusView kind={failureKind(failure)} text={failure.errorMessage} onTap={levels.load} compact />
          ) : (
            <StatusView kind="loading" compact />
          )}
        </div>
      )}
    </BottomSheetFrame>
  )
}

/**
 * The button's words and look hang on `relationUnionId`, which `openNextStep` tests first too, so
 * that the label fits where the tap leads. Change both together.
 */
const Levels = ({ pair, levels }: { pair: IntimacyModel; levels: IntimacyLevelController }) => (
  <div class="flex flex-col items-center pb-16">
    <div class="grid w-full grid-cols-3 items-center justify-items-center px-24 text-12">
      <Person user={pair.user1} />
      <p class="text-center">
        {tr('亲密值')}
        <b class="block font-number text-20 text-[#ff87c5]">{pair.intimacyVal}</b>
      </p>
      <Person user={pair.user2} />
    </div>
    <Known pair={pair} />
    <Bands pair={pair} levels={levels} />
    <AppButton
      class={`mt-16 h-40 min-w-168 gap-4 rounded-20 px-20 text-14 font-medium ${pair.relationUnionId ? 'bg-white/15 text-white' : 'bg-white text-page'}`}
      onTap={() => levels.openNextStep(pair)}
    >
      {pair.relationUnionId ? tr('去亲密小窝') : tr('申请成为亲密关系')}
      <AppImage
        source="assets/icons/nav_push.png"
        width={14}
        height={14}
        color={pair.relationUnionId ? '#fff' : '#10101a'}
      />
    </AppButton>
  </div>
)

const Person = ({ user }: { user: UserInfoModel | null }) => (
  <div class="flex w-full flex-col items-center gap-8 text-white/60">
    <UserAvatar user={user} size={72} borderWidth={1.5} borderColor="#ffdb94" onTap={null} />
    <p dir="auto" class="w-full truncate text-center">
      {user?.nickname}
    </p>
  </div>
)

/**
 * A start of 0 counts as no start at all and shows the locked text. The count is at least 1, so
 * two people who met ten hours ago read 1 day and not 0.
 */
function Known({ pair: { startTime, endTime } }: { pair: IntimacyModel }) {
  if (!startTime) return <p class="my-24 text-14 text-white/80">{tr('亲密值暂未解锁哦～')}</p>
  const days = Math.max(1, wholeDays(startTime, endTime))
  // The translated sentence is cut at the number so that the number can have its own style: with 3
  // days, "我们已经认识 3 天" becomes the words before and after the 3. A translation should hold the
  // number just once, as whatever follows a second one would be dropped.
  const [before, after] = trCount('我们已经认识 # 天', days).split(String(days))
  return (
    <div class="my-20 text-center text-14 text-white/80">
      {before}
      <span class="font-number text-16 font-medium text-white">{days}</span>
      {after}
      <p class="mt-8 font-number text-12">
        {formatEpochMillis(startTime, 'yyyy/MM/dd')} — {formatEpochMillis(endTime, 'yyyy/MM/dd')}
      </p>
    </div>
  )
}

/** The bands of levels side by side. The row opens at the band of the two. */
function Bands({ pair, levels }: { pair: IntimacyModel; levels: IntimacyLevelController }) {
  const bands = find('IntimacyConfigService').levelConfigs ?? []
  // This hook has to stand above the early return, since hooks must run in the same order at every
  // drawing. An empty list is fine here: `bandIndexAt` then gives 0.
  const row = useCenteredChild<HTMLDivElement>(bandIndexAt(bands, pair.intimacyLevel), bands)
  if (bands.length === 0) return <p class="grid h-104 place-items-center text-14 text-white/80">{tr('暂无等级数据')}</p>
  return (
    <div ref={row} class="scroll-row relative flex w-full snap-x snap-mandatory gap-12 px-[calc(25*var(--scale))]">
      {bands.map((band) => (
        <LevelBandCard key={band.minLevel} band={band} pair={pair} onUpgrade={levels.upgrade} />
      ))}
    </div>
  )
}
