/*
 * Asks for a reason, confirms once more and then sends the request to end a relation.
 * showRelationReleaseSheet fills the general reason sheet with texts, a header with both faces and
 * a send function. That function is requestRelease, which resolves to true when the request went
 * through and to false when the person backed out or it failed.
 */
import type { Layer } from '../../core/layers'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { closeWhenDone } from '../../net/closeWhenDone'
import { ImageButton } from '../../ui/AppButton'
import type { InputSheetController } from '../../ui/layers/InputSheetController'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { showRelationReleaseHelpSheet } from '../explain/showExplainSheets'
import { withRelation } from '../intimacy/relationTypes'
import { requestRelationRelease } from '../letters/lettersApi'
import { showReasonSheet } from '../letters/showReasonSheet'

/** Lets the person ask to end a relation, with a reason. It ends only when the partner agrees. */
export function showRelationReleaseSheet(partner: UserInfoModel, type: RelationshipConfigModel, unionId: string) {
  return showReasonSheet({
    title: tr('解除亲密关系'),
    hint: tr('请填写解除理由'),
    missing: tr('请填写解除理由'),
    headerView: (input) => <Header partner={partner} typeName={type.name} input={input} />,
    send: (reason, sheet) => requestRelease(sheet, reason, type, unionId),
  })
}

async function requestRelease(sheet: Layer, reason: string, { name }: RelationshipConfigModel, unionId: string) {
  // Counted before the question below, so it includes people who then decide to stay.
  trackEvent('dissolve_relation_yes_click')
  // The usual roles of the buttons are reversed: the confirm button means thinking it over, the
  // cancel button means ending the relation. That is why the result says whether the two stay
  // together.
  const staysTogether = await showConfirmDialog('relation_release_alert', {
    title: tr('确定要解除关系吗'),
    message: withRelation(tr('解除关系后，你们的%小窝将会消失，相识天数也将重置，确定解除吗？'), name),
    cancelText: withRelation(tr('解除%关系'), name),
    confirmText: tr('我再想想'),
  })
  // Only an exact false goes on to the request. With true, or with undefined where no choice was
  // made, the relation is left alone.
  if (staysTogether !== false) return false
  // Wrapped in a function, so that nothing is sent before runAction calls it.
  const request = () => closeWhenDone(sheet, requestRelationRelease(unionId, reason))
  // A failed request stops here, before the success event and the toast.
  if (!(await runAction(null, request, '申请失败'))) return false
  trackEvent('dissolve_relation_send_success', { relation_content: name })
  showToast(tr('申请成功'))
  return true
}

interface HeaderProps {
  partner: UserInfoModel
  typeName: string
  input: InputSheetController
}

/**
 * Oneself stands first and the partner second. The two places never swap, so the index will do as
 * key. One's own info may be empty, hence the optional nickname. Closing goes through
 * input.cancel, the controller of the reason sheet, and not through the layer itself.
 */
const Header = ({ partner, typeName, input }: HeaderProps) => (
  <header class="relative flex justify-center gap-40 rounded-t-20 bg-linear-to-b from-[#4a2547] to-transparent pt-12 pb-4 text-center text-14 font-semibold">
    <span class="absolute top-12 left-1/2 h-4 w-40 -translate-x-1/2 rounded-2 bg-white/40" />
    <span class="absolute top-28 left-16">
      <ImageButton source="assets/icons/close_simple.png" label={tr('关闭')} onTap={input.cancel} />
    </span>
    {[find('UserStore').mineInfo.value, partner].map((user, at) => (
      <div key={at} class="mt-28 flex w-100 flex-col items-center gap-12">
        <UserAvatar user={user} size={62} borderWidth={1} onTap={null} />
        <span dir="auto" class="w-full truncate">
          {user?.nickname}
        </span>
      </div>
    ))}
    <span class="absolute top-28 right-16">
      <ImageButton
        source="assets/icons/sayhi_help.png"
        label={tr('说明')}
        onTap={() => showRelationReleaseHelpSheet(typeName)}
      />
    </span>
  </header>
)
