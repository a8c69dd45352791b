/*
 * Sets the intimacy level of two people against the levels that relations require, and offers ways
 * to raise it. The controller starts loading the level as soon as it is built; the texts are drawn
 * at once, and the verdicts follow when the level arrives. The sheet neither opens a chat nor
 * sends a gift itself: it closes with the name of the action, and acting on it is up to the code
 * that opened it.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showToast } from '../../ui/toast'
import type { IntimacyActions } from '../intimacy/intimacyActions'
import { fetchIntimacyLevelDetail } from '../intimacy/intimacyApi'
import type { Requirement } from './showRelationRequirementSheet'

/** Says that two people are not close enough for a relation, and closes with what the person wants to do about it. */
class RequirementController extends Controller {
  /** The intimacy level of the two; null until it is loaded. */
  readonly level = reactive<number | null>(null)

  /**
   * `load` is declared further down but is ready here: fields get their values right after
   * `super()`, before the rest of this body runs.
   */
  constructor(readonly sheet: Layer<Requirement, keyof IntimacyActions>) {
    super()
    void this.load()
  }

  private readonly load = this.own(
    upToDate(() => fetchIntimacyLevelDetail(this.sheet.arguments.userId), {
      // A failure is announced only while no level is known. Later on, the level already shown
      // stays and no toast comes.
      show: (answer) => {
        if (answer.data) this.level.value = answer.data.intimacyLevel
        else if (this.level.peek() === null) showToast(answer.errorMessage)
      },
    }),
  )
}

/**
 * Each button appears only if the opener passed its action in `actions`; with neither, the sheet
 * just informs. The required levels 1 and 4 are written twice, in the text and in `from`, and have
 * to agree.
 */
export default screen(
  (sheet: Layer<Requirement, keyof IntimacyActions>) => new RequirementController(sheet),
  ({ sheet, level }) => (
    <BottomSheetFrame class="px-20">
      <h2 class="mt-16 text-center text-16 font-semibold">{tr('温馨提示')}</h2>
      <p class="mt-12 mb-20 text-14 leading-normal text-white/80">
        {tr('你们的亲密值还不满足亲密关系的要求哦，您可以多多与TA私聊互动或者直接赠送礼物增加亲密值吧~')}
      </p>
      <div class="overflow-hidden rounded-16 bg-white/8 text-12">
        <Row cells={[tr('亲密关系'), tr('要求'), tr('状态')]} class="bg-white/8 text-white/60" />
        <Row
          cells={[
            tr('姐妹、哥们、知己'),
            tr('亲密等级%级').replace('%', '1'),
            <Met key="1" level={level.value} from={1} />,
          ]}
        />
        <Row cells={[tr('CP'), tr('亲密等级%级').replace('%', '4'), <Met key="4" level={level.value} from={4} />]} />
      </div>
      <div class="mt-30 mb-8 flex gap-16 text-14 font-medium">
        {sheet.arguments.actions?.openChat && (
          <AppButton class="h-48 flex-1 rounded-16 border border-white" onTap={() => sheet.close('openChat')}>
            {tr('聊天加亲密值')}
          </AppButton>
        )}
        {sheet.arguments.actions?.openGifts && (
          <AppButton class="h-48 flex-1 rounded-16 bg-white text-page" onTap={() => sheet.close('openGifts')}>
            {tr('送礼加亲密值')}
            <span class="absolute -top-6 right-10 h-16 rounded-8 rounded-bl-[2px] bg-accent px-6 text-10 leading-16 text-white">
              {tr('推荐 ')}
            </span>
          </AppButton>
        )}
      </div>
    </BottomSheetFrame>
  ),
)

/**
 * The cells have to come in the order relation, requirement, state. The last column has a fixed
 * width, so the others do not move when the verdict appears.
 */
const Row = ({ cells, class: look = '' }: { cells: preact.ComponentChildren[]; class?: string }) => (
  <p class={`grid min-h-40 grid-cols-[1.5fr_1fr_52px] items-center gap-8 px-16 ${look}`}>
    {cells.map((cell, at) => (
      <span key={at}>{cell}</span>
    ))}
  </p>
)

/**
 * Draws nothing while the level is unknown, so that no verdict shows too early. The bound itself
 * is enough: level 4 meets both rows, level 3 meets the row from 1 but not the row from 4.
 */
const Met = ({ level, from }: { level: number | null; from: number }) =>
  level === null ? null : level >= from ? (
    <span class="text-[#69f29e]">{tr('满足')}</span>
  ) : (
    <span class="text-danger">{tr('不满足')}</span>
  )
