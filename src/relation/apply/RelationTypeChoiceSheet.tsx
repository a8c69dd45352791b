/*
 * Shows the kinds of relation that can be applied for and closes with the chosen kind plus the
 * server's verdict on it. The controller loads the kinds, preselects the first and keeps the
 * selection in a reactive value that the view, the list and the tiles read. A tap on a tile only
 * changes that value; the button below starts the check. Verdicts the opener has to act on close
 * the sheet, while those already explained in a toast leave it open for another try.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { failureKind, StatusView } from '../../ui/StatusView'
import { showToast } from '../../ui/toast'
import { relationColor, withRelation } from '../intimacy/relationTypes'
import type { TypeChoice } from './applyForRelation'
import { checkApplication } from './checkApplication'

interface Arguments {
  targetUser: UserInfoModel
  scene: string
}

/** Lets the person choose a kind of relation. Closes with it, and with whether they may apply for it. */
class RelationTypeChoiceController extends Controller {
  private readonly config = find('IntimacyConfigService')
  /**
   * Reads the constructor's parameter property, so `sheet` must be assigned before the field
   * initializers run.
   */
  readonly targetUser = this.sheet.arguments.targetUser
  /**
   * Starts true so that the first render shows the spinner and not the failure view, which stands
   * for null types once loading is over.
   */
  readonly isLoading = reactive(true)
  /** Null: not known yet, or they could not be loaded. */
  readonly types = computed(() => (this.isLoading.value ? null : this.config.relationTypes))
  /**
   * Null while loading, when there is nothing to choose, and after a verdict of `hasCp`.
   */
  readonly selected = reactive<RelationshipConfigModel | null>(null)

  /** Why no types are known. */
  get failure() {
    return this.config.relationTypesFailure
  }

  constructor(private sheet: Layer<Arguments, TypeChoice>) {
    super()
    trackEvent('relation_application_half_page_show', { enter_type: sheet.arguments.scene })
    void this.load()
  }

  /**
   * Serves the first load and the retry after a failure. `isLoading` must turn false before the
   * types are read, because `types` is null as long as it is true and nothing would be
   * preselected. A retry also replaces an earlier selection with the first type.
   */
  load = async () => {
    this.isLoading.value = true
    await this.config.preload()
    this.isLoading.value = false
    this.selected.value = this.types.peek()?.[0] ?? null
  }

  select = (type: RelationshipConfigModel) => {
    this.selected.value = type
  }

  /**
   * Without a selection it only shows a toast and asks the server nothing. `hasCp` clears the
   * selection, so the button asks for a choice again. `refused` changes nothing, and the same type
   * can be tried once more. `allowed`, `noSeat` and `notCloseEnough` close the sheet, and
   * `applyForRelation` goes on from there.
   */
  apply = async () => {
    const type = this.selected.peek()
    if (!type) return showToast(tr('请选择关系'))
    trackEvent('relation_application_half_apply_click')
    const verdict = await checkApplication(this.targetUser, type)
    if (verdict.at === 'hasCp') this.selected.value = null
    else if (verdict.at !== 'refused') this.sheet.close({ type, verdict })
  }
}

export default screen(
  (sheet: Layer<Arguments, TypeChoice>) => new RelationTypeChoiceController(sheet),
  (choice) => <RelationTypeChoiceSheet choice={choice} />,
)

/**
 * Half of this, 36, is how far the panel's top edge lies below the top of the section, so the
 * avatars straddle that edge. Two of them in a row 264 wide leave 120 between them.
 */
const FACE = 72

function RelationTypeChoiceSheet({ choice }: { choice: RelationTypeChoiceController }) {
  const me = find('UserStore').mineInfo.value
  const selected = choice.selected.value
  const color = relationColor(selected)
  return (
    <section class="relative pt-36">
      <div class="absolute inset-x-0 top-36 bottom-0 rounded-t-20 bg-linear-to-b from-[#4a2547] to-sheet to-45%" />
      <div class="relative -mt-36 flex flex-col px-20 pb-safe">
        <div class="mx-auto flex w-264 justify-between">
          <UserAvatar user={me} size={FACE} borderWidth={1} borderColor="#ffdb94" onTap={null} />
          <UserAvatar user={choice.targetUser} size={FACE} borderWidth={1} borderColor="#ffdb94" onTap={null} />
        </div>
        <h2 class="mt-24 text-center text-16 font-semibold">{tr('选择你想建立的亲密关系')}</h2>
        <p class="mt-8 mb-24 text-center text-14 text-white/80">{tr('建立关系后可在个人主页展示亲密标识')}</p>
        <Types choice={choice} />
        <AppButton
          class={`mt-24 mb-16 h-48 rounded-16 text-16 font-medium ${selected ? 'text-page' : 'bg-white/24'}`}
          onTap={choice.apply}
        >
          {selected && (
            <span
              class="absolute inset-0 -z-1 rounded-16"
              style={{ background: `linear-gradient(90deg, ${color}, color-mix(in srgb, ${color} 80%, transparent))` }}
            />
          )}
          {selected ? withRelation(tr('申请成为 %'), selected.name) : tr('请选择关系类型')}
        </AppButton>
      </div>
    </section>
  )
}

/**
 * An empty list and null mean different things here: an empty list says that there is nothing to
 * choose, null after loading shows the failure with a tap to retry.
 */
function Types({ choice }: { choice: RelationTypeChoiceController }) {
  const types = choice.types.value
  if (!types?.length) {
    return (
      <div class="grid h-108 place-items-center text-14 text-white/60">
        {choice.isLoading.value ? (
          <Spinner size={20} />
        ) : types ? (
          tr('暂无可选关系')
        ) : (
          <StatusView
            kind={failureKind(choice.failure)}
            text={choice.failure?.errorMessage}
            onTap={choice.load}
            imageSize={48}
            compact
          />
        )}
      </div>
    )
  }
  // Unique types get a full row each and the others share one. One unique type and three others
  // therefore make two rows.
  const others = types.filter((type) => !type.isUnique)
  return (
    <div class="flex flex-col gap-12" role="radiogroup">
      {types
        .filter((type) => type.isUnique)
        .map((type) => (
          <Tile key={type.id} type={type} choice={choice} />
        ))}
      {others.length > 0 && (
        <div class="flex gap-12">
          {others.map((type) => (
            <Tile key={type.id} type={type} choice={choice} />
          ))}
        </div>
      )}
    </div>
  )
}

function Tile({ type, choice }: { type: RelationshipConfigModel; choice: RelationTypeChoiceController }) {
  const color = relationColor(type)
  // Compared by id, so the mark does not depend on both being the same object.
  const isSelected = choice.selected.value?.id === type.id
  // `mixed(50)` is the relation's colour at half strength; the selected tile fades from there to
  // `mixed(20)`.
  const mixed = (share: number) => `color-mix(in srgb, ${color} ${share}%, transparent)`
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      class="flex h-48 w-full min-w-0 items-center justify-center gap-4 rounded-24 border px-8 text-14 font-semibold @max-[374px]:gap-2 @max-[374px]:px-4 @max-[374px]:text-12"
      style={{
        color,
        borderColor: isSelected ? color : '#ffffff33',
        background: isSelected ? `linear-gradient(90deg, ${mixed(50)}, ${mixed(20)})` : undefined,
      }}
      onClick={() => choice.select(type)}
    >
      <AppImage source={type.icon} width={type.isUnique ? 32 : 24} height={type.isUnique ? 32 : 24} />
      <span class="truncate">{type.name}</span>
      {type.isUnique && <span class="ml-4 text-10 font-normal">{tr('1个限定关系')}</span>}
    </button>
  )
}
