/*
 * Holds the two things that an application needs, a ring and a reason, and sends them to the other
 * person. Opening the page starts two requests side by side: one for the person's rings, of which
 * one is selected at once, and one for a suggested reason. `send` gives the view nothing to call
 * until the rings are known; after that, sending checks the ring first and the text second. On
 * success the page closes with the answer's data as its result.
 */
import { fetchOtherText } from '../../account/accountApi'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { CP_TYPE_ID } from '../../models/intimacy'
import { RandomTextScene } from '../../models/randomText'
import type { ShopPropModel } from '../../models/shop'
import { closeWhenDone } from '../../net/closeWhenDone'
import { loadable } from '../../net/loadable'
import { showLoading } from '../../ui/loading'
import { successOrToast } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { fetchDressupProps } from '../../wallet/dressUp/shopApi'
import { sendInvitation } from './applyApi'
import type { RelationApplication } from './applyForRelation'

/** The letter that asks somebody for a relation, and the ring that goes with it. */
export class RelationApplyController extends Controller {
  readonly targetUser = this.page.arguments.targetUser
  readonly relationConfig = this.page.arguments.relationConfig
  /** The rings that the person has. */
  readonly props = this.own(
    loadable(() => fetchDressupProps(this.relationConfig.propType), {
      onKnown: (props) => {
        const chosen = this.selectedProp.peek()?.prop.id
        // Looks the chosen ring up again by id, because the view compares objects and a new list
        // may hold new ones. If the ring is gone, the first one takes its place, and an empty list
        // gives null. With ring 7 chosen, a list of 5 and 7 keeps 7, while a list of 5 and 9
        // selects 5.
        this.selectedProp.value = props.find(({ prop }) => prop.id === chosen) ?? props[0] ?? null
      },
      on: ['backpack'],
    }),
  )
  readonly selectedProp = reactive<ShopPropModel | null>(null)
  readonly reason = reactive('')
  /** Null until the person's rings are known. */
  readonly send = computed(() => (this.props.value ? this.sendLetter : null))

  constructor(readonly page: Layer<RelationApplication>) {
    super()
    trackEvent('relation_application_page_show')
    void this.props.load()
    void this.suggestReason()
  }

  select = (prop: ShopPropModel) => {
    this.selectedProp.value = prop
  }

  /**
   * The constructor calls this too, so the event is also tracked when the page opens.
   */
  suggestReason = async () => {
    trackEvent('realtion_application_random_text_click')
    const fresh = this.latest('suggest')
    // The text at the time of asking: it goes along with the request and shows afterwards whether
    // the person has typed since.
    const before = this.reason.peek()
    const answer = await fetchOtherText(before, RandomTextScene.relation, 0, this.relationConfig.id)
    // Do not replace what the person has begun to write meanwhile.
    if (!fresh() || this.reason.peek() !== before) return
    if (answer.data) this.reason.value = answer.data
    else showToast(answer.message || tr('请求失败'))
  }

  openShop = () => {
    trackEvent('relation_application_item_purchase_click')
    const shopCategory = this.relationConfig.id === CP_TYPE_ID ? '100' : '101'
    void navigateTo('/shop', { parameters: { shopCategory, scene: '亲密关系申请' } })
  }

  private sendLetter = async () => {
    trackEvent('relation_application_send_click')
    const ring = this.selectedProp.peek()
    if (!ring) return showToast(tr('请选择关系道具'))
    // Trimmed before the check, so a reason made of spaces counts as empty.
    const content = this.reason.peek().trim()
    if (!content) return showToast(tr('请填写申请理由'))
    const letter = {
      userId: this.targetUser.userId,
      typeId: this.relationConfig.id,
      propId: ring.prop.id,
      content,
    }
    // `null`: the toast also comes if the page has been closed, since a ring goes with the letter.
    const answer = successOrToast(
      null,
      await showLoading(() => closeWhenDone(this.page, sendInvitation(letter)), this),
      '请求错误',
    )
    if (!answer) return
    trackEvent('relation_application_send_success', { relation_content: this.relationConfig.name })
    showToast(tr('申请已发送'))
    this.page.close(answer.data)
  }
}
