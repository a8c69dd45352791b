import type { Layer } from '../../core/layers'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { showLoading } from '../loading'
import { showToast } from '../toast'
import { BottomSheetFrame } from './BottomSheetFrame'
import { showSheet } from './open'

/** Each row shows only when it can do something. */
interface Options {
  onCopy?: () => unknown
  onReport?: () => unknown
  isBlocked?: boolean
  /** Blocks or unblocks, and tells whether it worked. The person has been asked before. */
  onBlockToggle?: (block: boolean) => Promise<boolean>
  /** The sheet stays open when this answers false. */
  onDelete?: () => unknown
}

const ROW = 'h-56 w-full text-16 font-semibold'
const NAME = '/more_options_sheet'

/** What can be done with a person, or with what they wrote. */
export const showMoreOptionsSheet = ({ isBlocked = false, onBlockToggle, onDelete, ...options }: Options) =>
  showSheet(NAME, (sheet) => {
    const closeAnd = (run?: () => unknown) =>
      run &&
      (() => {
        sheet.close()
        run()
      })
    const toggleBlock = onBlockToggle && (() => (isBlocked ? onBlockToggle(false) : confirmBlock(onBlockToggle)))
    const remove = onDelete && (async () => (await onDelete()) !== false && sheet.close())
    const rows = [
      { label: tr('复制'), onTap: closeAnd(options.onCopy) },
      { label: tr('举报'), onTap: closeAnd(options.onReport) },
      { label: isBlocked ? tr('移出黑名单') : tr('拉入黑名单'), onTap: closeAnd(toggleBlock) },
      { label: tr('删除'), onTap: remove, look: 'text-danger' },
    ]
    return (
      <BottomSheetFrame background="#1d1525">
        {rows.map(
          ({ label, onTap, look = '' }) =>
            onTap && (
              <AppButton key={label} class={`${ROW} ${look}`} onTap={onTap}>
                {label}
              </AppButton>
            ),
        )}
        <CancelRow sheet={sheet} />
      </BottomSheetFrame>
    )
  })

const confirmBlock = (block: (block: true) => Promise<boolean>) =>
  showSheet(NAME, (sheet) => {
    const confirm = async () => {
      const isDone = await showLoading(() => block(true))
      showToast(isDone ? tr('拉黑成功') : tr('拉黑失败'))
      if (isDone) sheet.close()
    }
    return (
      <BottomSheetFrame background="#1d1525">
        <p class="p-24 text-center text-12 text-white/60">{tr('拉黑后，对方将无法搜索到你，也不能再给你发私信')}</p>
        <AppButton class={`${ROW} text-alert`} onTap={confirm}>
          {tr('确认拉黑')}
        </AppButton>
        <CancelRow sheet={sheet} look="font-normal" />
      </BottomSheetFrame>
    )
  })

const CancelRow = ({ sheet, look = 'font-medium' }: { sheet: Layer<undefined>; look?: string }) => (
  <AppButton class={`h-56 w-full text-16 text-white/60 ${look}`} onTap={() => sheet.close()}>
    {tr('取消')}
  </AppButton>
)
