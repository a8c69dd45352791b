import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { RelationshipConfigModel } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { ImageButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { showRelationReleaseHelpSheet } from '../explain/showExplainSheets'
import { requestRelationRelease } from '../letters/lettersApi'

/** Asks to part, with a reason and after a question. It ends only when the other agrees. */
export function showRelationReleaseSheet(partner: UserInfoModel, type: RelationshipConfigModel, unionId: string) {
  return showInputSheet({
    title: tr('解除亲密关系'),
    hint: tr('请填写解除理由'),
    maxLength: 200,
    multiline: true,
    extraView: () => <Two partner={partner} typeName={type.name} />,
    confirmCheck: (reason) => part(reason, type, unionId),
  })
}

async function part(reason: string, { name }: RelationshipConfigModel, unionId: string): Promise<boolean> {
  trackEvent('dissolve_relation_yes_click')
  if (!reason) {
    showToast(tr('请填写解除理由'))
    return false
  }
  const staysTogether = await showConfirmDialog('relation_release_alert', {
    title: tr('确定要解除关系吗'),
    message: tr('解除关系后，你们的%小窝将会消失，相识天数也将重置，确定解除吗？').replace('%', name),
    cancelText: tr('解除%关系').replace('%', name),
    confirmText: tr('我再想想'),
  })
  if (staysTogether !== false) return false
  if (!(await runAction(null, () => requestRelationRelease(unionId, reason), '申请失败'))) return false
  trackEvent('dissolve_relation_send_success', { relation_content: name })
  showToast(tr('申请成功'))
  return true
}

const Two = ({ partner, typeName }: { partner: UserInfoModel; typeName: string }) => (
  <div class="relative flex justify-center gap-40 pb-8 text-center text-14 font-semibold">
    {[find('UserStore').mineInfo.value, partner].map((user, at) => (
      <div key={at} class="flex w-100 flex-col items-center gap-8">
        <UserAvatar user={user} size={62} borderWidth={1} onTap={null} />
        <span class="w-full truncate">{user?.nickname}</span>
      </div>
    ))}
    <span class="absolute top-0 right-12">
      <ImageButton
        source="assets/icons/sayhi_help.png"
        label={tr('说明')}
        onTap={() => showRelationReleaseHelpSheet(typeName)}
      />
    </span>
  </div>
)
