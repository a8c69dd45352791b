/*
 * Shows the nook of two related people in a sheet: two day counts, the level, the ring and both
 * faces. NookController starts from the last loaded copy for the union id, loads it again, and
 * writes the answer into the nook and failure values that the view draws from. The sheet does not
 * open the release or level sheet itself. It closes with a NookResult, either a pair or a partner
 * with a type id, and showRelationNookSheet decides from that what follows. The close button
 * passes no result, which ends the flow there.
 */
import type { ComponentChildren } from 'preact'
import { Controller } from '../../core/Controller'
import { cachedPerLogin } from '../../core/cachedPerLogin'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { RsNookModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { showRelationNookExplainSheet } from '../explain/showExplainSheets'
import { findRelationType, findRing, relationColor } from '../intimacy/relationTypes'
import { wholeDays } from '../intimacy/wholeDays'
import { fetchNook } from '../section/intimacyRelationsApi'
import type { NookOpening, NookResult } from './showRelationNookSheet'

/** Each nook as it was last loaded: it shows at once, while it is loaded again. */
const seenNook = cachedPerLogin((_unionId: string) => reactive<RsNookModel | null>(null))

/** The nook that two people in a relation share: since when they know each other, their ring and their level. */
class NookController extends Controller {
  /**
   * The entry that the cache holds for this union id, so what load writes here is what the next
   * opening of the same nook starts with.
   */
  readonly nook = seenNook(this.sheet.arguments.unionId)
  /** Why nothing could be loaded; null while there is something to show. */
  readonly failure = reactive<ApiResponse<RsNookModel> | null>(null)
  /**
   * The person the sheet was opened for, who need not be the one logged in. The order of the two
   * people follows this id, while explain compares with the id in the UserStore.
   */
  readonly userId = this.sheet.arguments.userId

  /**
   * The field initialisers run before this body, also those written below it, so load already
   * exists here.
   */
  constructor(readonly sheet: Layer<NookOpening, NookResult>) {
    super()
    // With a cached nook there is already something to draw, so the reload is put off by a delay
    // of 0. Without one, loading starts at once.
    if (this.nook.peek()) this.later(0, this.load)
    else void this.load()
  }

  /** Explains what a nook is. The two themselves can end their relation from there. */
  explain = async ({ user1, user2, relationTypeId }: RsNookModel) => {
    // Stays null for a visitor who is neither of the two. With user1 7 and user2 9, viewer 9 gets
    // user1, viewer 7 gets user2, and viewer 5 gets null, which tells the explanation that the
    // viewer has no part in this relation.
    const me = find('UserStore').userId
    const partner = user1.userId === me ? user2 : user2.userId === me ? user1 : null
    const wantsToEnd = await showRelationNookExplainSheet(partner !== null)
    if (!wantsToEnd || !partner) return
    trackEvent('sweet_home_dissolve_relation_click')
    // showRelationNookSheet recognises this result by its partner key and goes on to the release
    // sheet. Nothing has been sent to the server yet.
    this.sheet.close({ partner, typeId: relationTypeId })
  }

  /**
   * Closes with both ids, the person the sheet was opened for first. With user1 7, user2 9 and an
   * opening for 9, the result is userId 9 and otherId 7. showRelationNookSheet then opens the
   * levels of that pair and hands over a way back to the nook.
   */
  openLevels = ({ user1, user2 }: RsNookModel) => {
    const isFirst = user1.userId === this.userId
    const [one, other] = isFirst ? [user1, user2] : [user2, user1]
    this.sheet.close({ userId: one.userId, otherId: other.userId })
  }

  /**
   * Runs for the first load and for a tap on the failure view, and is registered for 'relations'.
   */
  readonly load = this.own(
    upToDate(
      () => {
        // Clearing the old failure first lets a retry show the loading view again.
        this.failure.value = null
        return fetchNook(this.sheet.arguments.unionId)
      },
      {
        // There are three outcomes. Data replaces the nook and clears the failure. Status 'error'
        // without data empties the nook, so the failure view appears. Any other answer without
        // data leaves an existing nook on screen, and the failure is noted but not drawn.
        show: (answer) => {
          // If the server refuses, the nook is gone. Without an answer, the old one stays.
          if (answer.data || answer.status === 'error') this.nook.value = answer.data
          this.failure.value = answer.data ? null : answer
        },
        on: ['relations'],
      },
    ),
  )
}

export default screen(
  (sheet: Layer<NookOpening, NookResult>) => new NookController(sheet),
  (controller) => <RelationNookSheet controller={controller} />,
)

/**
 * Prefers the nook, then the failure, then the loading view. A refusal with status 'error' gets no
 * tap to retry; other failures call load again.
 */
function RelationNookSheet({ controller }: { controller: NookController }) {
  const nook = controller.nook.value
  const failure = controller.failure.value
  const type = nook ? findRelationType(nook.relationTypeId) : null
  const color = relationColor(type)
  // The picture of the relation type comes first. Without one, a gradient runs from 45 percent of
  // the type's colour mixed with 55 percent white to plain white. Without a nook there is no type
  // to take a colour from, so the neutral sheet colour stays.
  const background = type?.homeBg
    ? `url("${type.homeBg}") center/100% 100%`
    : nook
      ? `linear-gradient(color-mix(in srgb, ${color} 45%, #fff), #fff)`
      : 'var(--color-sheet)'
  return (
    <section class="flex h-358 flex-col rounded-t-20" style={{ background }}>
      <div class="mx-auto mt-8 h-4 w-35 shrink-0 rounded-2 bg-white" />
      {nook ? (
        <Nook nook={nook} controller={controller} />
      ) : (
        <div class="flex flex-1 items-center justify-center">
          {failure ? (
            <StatusView
              kind={failureKind(failure)}
              text={failure.errorMessage}
              onTap={failure.status === 'error' ? undefined : controller.load}
              compact
            />
          ) : (
            <StatusView kind="loading" compact />
          )}
        </div>
      )}
    </section>
  )
}

/**
 * The lookups of type and ring may find nothing, hence the optional chaining: the nook is still
 * drawn, just without their names and pictures. The day counts start at 1, so a relation with 0
 * whole days reads as 1.
 */
function Nook({ nook, controller }: { nook: RsNookModel; controller: NookController }) {
  const type = findRelationType(nook.relationTypeId)
  const ring = findRing(nook.propId)
  // The same order as in openLevels, so left here is also first there. If userId matches neither
  // person, user2 stands on the left.
  const [left, right] = nook.user1.userId === controller.userId ? [nook.user1, nook.user2] : [nook.user2, nook.user1]
  // When parseHexColor yields null or undefined, the text takes #10101a, the colour of the two
  // header icons.
  const words = parseHexColor(type?.color2 ?? '') ?? '#10101a'
  return (
    <div class="flex flex-1 flex-col items-center justify-evenly px-20 text-12 text-page">
      <h2 class="relative flex h-40 w-full items-center justify-center text-16 font-semibold">
        <span class="absolute left-0">
          <ImageButton
            source="assets/icons/close_simple.png"
            imageColor="#10101a"
            label={tr('关闭')}
            onTap={() => controller.sheet.close()}
          />
        </span>
        {tr('亲密小窝')}
        <span class="absolute right-0">
          <ImageButton
            source="assets/icons/sayhi_help.png"
            imageColor="#10101a"
            label={tr('说明')}
            onTap={() => controller.explain(nook)}
          />
        </span>
      </h2>
      <div class="flex w-full items-end justify-center gap-8" style={{ color: words }}>
        <Since start={nook.intimacyStartTime} label={tr('认识')} />
        <Dashes />
        <Since start={nook.relationStartTime} label={type?.name ?? ''} />
        <Dashes />
        {tr('至今')}
      </div>
      <AppButton
        class="-my-9 h-40 font-number font-bold"
        label={`${tr('亲密等级')} Lv.${nook.intimacyLevel}`}
        onTap={() => controller.openLevels(nook)}
      >
        <span class="flex h-22 items-center gap-4 rounded-11 bg-white pr-8 pl-3" style={{ color: words }}>
          <AppImage source={type?.icon} width={18} height={18} />
          Lv.{nook.intimacyLevel}
        </span>
      </AppButton>
      <div class="grid w-full grid-cols-3 items-start justify-items-center" style={{ color: words }}>
        <Partner user={left} />
        <div class="flex flex-col items-center gap-8 text-page">
          <AppImage source={ring?.icon} width={80} height={80} />
          {ring?.name}
        </div>
        <Partner user={right} />
      </div>
    </div>
  )
}

/**
 * Both dashes share the width that the labels leave, and min-w-16 keeps a stub of line when the
 * labels are long.
 */
const Dashes = () => <span class="mb-8 min-w-16 flex-1 border-t-2 border-dashed opacity-40" />

/** How many days something has lasted, and the date on which it began. */
const Since = ({ start, label }: { start: number; label: ComponentChildren }) => (
  <div class="text-center whitespace-nowrap">
    <p class="text-page">
      {label} <b class="font-number text-20">{Math.max(1, wholeDays(start))}</b> {tr('天')}
    </p>
    {formatEpochMillis(start, 'yyyy/MM/dd')}
  </div>
)

/**
 * One's own face gets null as onTap. Others get undefined, which counts as a prop left out, so the
 * default of UserAvatar applies to them. For a visitor that is the case on both sides.
 */
const Partner = ({ user }: { user: UserInfoModel }) => (
  <div class="flex w-full flex-col items-center gap-8">
    <UserAvatar
      user={user}
      size={74}
      borderWidth={1}
      scene="亲密小窝头像点击"
      onTap={user.userId === find('UserStore').userId ? null : undefined}
    />
    <p dir="auto" class="w-full truncate text-center text-14 font-medium">
      {user.nickname}
    </p>
  </div>
)
