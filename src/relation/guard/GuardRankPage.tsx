/*
 * Renders the guard ranking: a podium for the first three, rows for the rest and, on somebody
 * else's page, a footer with the viewer's own place. All state lives in `GuardRankController`; the
 * components read its reactive values and hand taps back to it. Places come from the order of the
 * list, so it has to arrive sorted with the highest score first. Buttons for sending gifts go
 * through the controller's `guard`, which also ends the hint.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import type { GuardModel } from '../../models/guard'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { failureKind, StatusView } from '../../ui/StatusView'
import { openGuardian } from './GuardEntranceCard'
import { GuardFrame, medalColor } from './GuardFrame'
import { GuardRankController } from './GuardRankController'
import { ownRankText } from './ownRankText'

export default screen(
  (page: Layer) => new GuardRankController(page),
  (guards) => <GuardRankPage guards={guards} />,
)

/**
 * Null shows the loading view, an answer without data shows the failure with a tap to retry, and
 * data shows the ranking. The footer needs data as well, since the own place comes with the same
 * answer. The gift layers do not wait for it and come last, so they are drawn over the list. The
 * title stays empty until the user is known.
 */
function GuardRankPage({ guards }: { guards: GuardRankController }) {
  const answer = guards.rank.value
  const user = guards.user.value
  return (
    <div class="relative flex h-full flex-col bg-[#070a1f] bg-linear-to-b from-[#4b2668] to-transparent to-45%">
      <AppNavBar
        title={
          user && (
            <span class="flex items-center gap-8">
              <UserAvatar user={user} size={32} borderWidth={1} onTap={null} />
              <span dir="auto" class="truncate">
                {tr('%的守护榜').replace('%', user.nickname)}
              </span>
            </span>
          )
        }
        actions={
          <ImageButton
            source="assets/images/rank/icon_entrance.png"
            imageSize={32}
            label={tr('派对榜')}
            onTap={guards.openPartyRank}
          />
        }
      />
      {answer?.data ? (
        <Rank guards={guards} all={answer.data.rankList} />
      ) : answer ? (
        <StatusView kind={failureKind(answer)} text={answer.errorMessage} onTap={guards.load} />
      ) : (
        <StatusView kind="loading" />
      )}
      {!guards.isOwn && answer?.data && <OwnPlace guards={guards} mine={answer.data.myRank} />}
      {guards.gifts && <GiftLayersSlot host={guards.gifts} />}
    </div>
  )
}

/**
 * The podium is laid out as 2, 1, 3 to put the first place in the middle. With two guardians,
 * `all[2]` is undefined and the third step stands empty. Rows start after the podium, so index 0
 * of the rest is place 4; five guardians fill the podium and the rows 4 and 5. An empty list
 * offers the gift button only on somebody else's page.
 */
const Rank = ({ guards, all }: { guards: GuardRankController; all: readonly GuardModel[] }) => (
  <AppRefreshView onRefresh={guards.refresh}>
    {all.length === 0 ? (
      <StatusView
        kind="empty"
        text={guards.isOwn ? tr('暂时无人守护') : tr('暂时无人守护，快守护一下吧')}
        action={
          !guards.isOwn && (
            <AppButton
              class="h-32 rounded-16 bg-accent px-24 text-14 font-semibold text-white"
              onTap={() => guards.guard('榜单页面【守护一下】点击')}
            >
              {tr('守护ta')}
            </AppButton>
          )
        }
      />
    ) : (
      <>
        <div class="mx-16 mb-8 grid shrink-0 grid-cols-3 items-end gap-6 pt-12">
          {[2, 1, 3].map((place) => (
            <Podium key={place} place={place} guard={all[place - 1]} />
          ))}
        </div>
        {all.slice(3).map((guard, at) => (
          <Row key={guard.user.userId} place={String(at + 4)} guard={guard} />
        ))}
      </>
    )}
  </AppRefreshView>
)

// Heights of the podium steps, from the first place to the third.
const STEPS = [76, 52, 36]

/**
 * Takes places 1 to 3 only, as the step heights and the medal colours have three entries each. The
 * step is drawn even without a guardian, which keeps the three columns in shape. The columns are
 * aligned at the bottom, so the 76 high step lifts the first place above the 52 and 36 of the
 * others.
 */
function Podium({ place, guard }: { place: number; guard: GuardModel | undefined }) {
  // The avatar is 8 smaller than its frame, 84 in 92 or 68 in 76, which leaves a ring of 4 on each
  // side.
  const size = place === 1 ? 92 : 76
  return (
    <div class="flex min-w-0 flex-col items-center gap-4 text-center">
      {guard && (
        <>
          <GuardFrame place={place} size={size}>
            <UserAvatar user={guard.user} size={size - 8} onTap={() => openGuardian(guard.user.userId)} />
          </GuardFrame>
          <p dir="auto" class="mt-8 line-clamp-2 w-full px-4 text-14 font-semibold break-words">
            {guard.user.nickname}
          </p>
          <p class="font-number text-12 text-[#ff87c5]">{guard.score}</p>
        </>
      )}
      <div
        class="mt-8 w-full rounded-t-12 border-t border-white/30"
        style={{
          height: `${STEPS[place - 1]}px`,
          background: `linear-gradient(color-mix(in srgb, ${medalColor(place)} 45%, transparent), transparent)`,
        }}
      />
    </div>
  )
}

/**
 * Its place is text and gets no medal frame, because rows begin at the fourth place. The avatar
 * shows the user's own frame instead.
 */
const Row = ({ place, guard }: { place: string; guard: GuardModel }) => (
  <div class="mx-16 mb-8 flex h-64 shrink-0 items-center gap-12 rounded-8 bg-linear-to-r from-transparent to-white/10 px-16">
    <span class="w-24 font-number text-14">{place}</span>
    <UserAvatar
      user={guard.user}
      frameId={guard.user.avatarFrameId}
      size={48}
      onTap={() => openGuardian(guard.user.userId)}
    />
    <p dir="auto" class="line-clamp-2 min-w-0 flex-1 text-14 font-semibold break-words">
      {guard.user.nickname}
    </p>
    <Score value={guard.score} />
  </div>
)

/**
 * Stands at the end of a row; the podium prints the bare number without the label.
 */
const Score = ({ value }: { value: number }) => (
  <p class="text-end text-12 text-white/50">
    <span class="block font-number text-[#ff87c5]">{value}</span>
    {tr('守护值')}
  </p>
)

/** The person's own place at the bottom of the page, with a button to send gifts. */
function OwnPlace({ guards, mine }: { guards: GuardRankController; mine: GuardModel }) {
  // Name and picture come from the store, while place and score come from the ranking's answer.
  // The name stays blank while the store has no user.
  const me = find('UserStore').mineInfo.value
  // The hint darkens the whole page, but the footer follows it and is positioned too, so it is
  // painted on top and its button can still be tapped. A tap on the dark area only ends the hint;
  // the button ends it and opens the gifts.
  return (
    <>
      {guards.isGuideShown.value && (
        <button type="button" class="absolute inset-0 bg-black/70" onClick={guards.endGuide}>
          <span class="absolute right-20 bottom-90 tip-bubble max-w-240 rounded-br-[4px]">
            {tr('送出礼物，就能守护TA啦')}
          </span>
        </button>
      )}
      <footer class="relative flex shrink-0 items-center gap-12 border-t border-white/10 bg-sheet px-16 pt-12 pb-safe">
        <span class="w-30 font-number text-14 font-semibold">{ownRankText(mine)}</span>
        <UserAvatar user={me} size={48} onTap={null} />
        <div class="min-w-0 flex-1 text-12 text-white/50">
          <p dir="auto" class="truncate text-14 text-white">
            {me?.nickname}
          </p>
          {tr('守护值')} <span class="font-number text-[#ff87c5]">{mine.score}</span>
        </div>
        <AppButton
          class="h-36 min-w-80 rounded-12 bg-[#ff87c5] px-12 text-14 font-medium text-white"
          onTap={() => guards.guard('守护榜')}
        >
          {tr('守护一下')}
        </AppButton>
      </footer>
    </>
  )
}
