import { tr } from '../../core/translations'
import { LineBox } from './parts'
import type { DrawLine, RoomLine } from './RoomLine'

const PublicScreenNotice: DrawLine<null> = () => (
  <LineBox class="rounded-12! text-white/60">
    {tr(
      '官方严禁未成年人充值，严禁谈论关于政治、色情、赌博、毒品、暴力等违规内容，平台将24小时巡查内容，如有任何违法违规行为请及时向官方举报。',
    )}
  </LineBox>
)

/** The house rules: always the first line of the public screen. */
export const houseRules: RoomLine = { id: 'rules', Line: PublicScreenNotice, data: null }
