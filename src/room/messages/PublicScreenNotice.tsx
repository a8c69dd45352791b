import { tr } from '../../core/translations'
import type { DrawRow, ScreenRow } from './ScreenRow'
import { ScreenRowBox } from './screenRowParts'

const PublicScreenNotice: DrawRow<null> = () => (
  <ScreenRowBox class="rounded-12! text-white/60">
    {tr(
      '官方严禁未成年人充值，严禁谈论关于政治、色情、赌博、毒品、暴力等违规内容，平台将24小时巡查内容，如有任何违法违规行为请及时向官方举报。',
    )}
  </ScreenRowBox>
)

/** The house rules: always the first row of the public screen. */
export const houseRules: ScreenRow = { id: 'rules', Row: PublicScreenNotice, data: null }
