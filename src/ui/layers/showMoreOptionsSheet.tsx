/*
 * Shows a sheet of actions, built from the handlers that the caller passes. A handler left out
 * leaves its row without an onTap. Copying, reporting and blocking close the sheet before they
 * run, whereas deleting runs first and then decides whether to close. Blocking goes on to a second
 * sheet that warns and asks again.
 */
import { tr } from '../../core/translations'
import type { ApiResponse } from '../../net/ApiResponse'
import { showLoading } from '../loading'
import { failureText } from '../runAction'
import { showToast } from '../toast'
import { OptionsFrame } from './OptionsFrame'
import { showSheet } from './open'

/** Each row shows only when it can do something. */
interface Options {
  onCopy?: () => unknown
  onReport?: () => unknown
  isBlocked?: boolean
  /** Blocks or unblocks. The person has been asked before. */
  onBlockToggle?: (block: boolean) => Promise<ApiResponse<unknown>>
  /** The sheet stays open when this answers false. */
  onDelete?: () => unknown
}

const NAME = '/more_options_sheet'

/** What can be done with a person, or with what they wrote. */
export const showMoreOptionsSheet = ({ isBlocked = false, onBlockToggle, onDelete, ...options }: Options) =>
  showSheet(NAME, (sheet) => {
    // Passes a missing handler on as undefined, rather than wrapping it in a function that would
    // make the row look usable.
    const closeAnd = (run?: () => unknown) =>
      run &&
      (() => {
        // Closed first, so that the sheet confirmBlock opens is not the one being closed.
        sheet.close()
        run()
      })
    // Unblocking calls the handler with false at once; only blocking asks first.
    const toggleBlock = onBlockToggle && (() => (isBlocked ? onBlockToggle(false) : confirmBlock(onBlockToggle)))
    // Only a strict false keeps the sheet open: a handler that returns nothing closes it.
    const remove = onDelete && (async () => (await onDelete()) !== false && sheet.close())
    const rows = [
      { label: tr('复制'), onTap: closeAnd(options.onCopy) },
      { label: tr('举报'), onTap: closeAnd(options.onReport) },
      { label: isBlocked ? tr('移出黑名单') : tr('拉入黑名单'), onTap: closeAnd(toggleBlock) },
      { label: tr('删除'), onTap: remove, look: 'text-danger' },
    ]
    return <OptionsFrame options={rows} onCancel={() => sheet.close()} />
  })

const confirmBlock = (block: (block: true) => Promise<ApiResponse<unknown>>) =>
  showSheet(NAME, (sheet) => {
    const confirm = async () => {
      const answer = await showLoading(() => block(true))
      showToast(answer.isSuccess ? tr('拉黑成功') : failureText(answer, '拉黑失败'))
      // After a failed answer the sheet stays, so the row can be tapped again.
      if (answer.isSuccess) sheet.close()
    }
    return (
      <OptionsFrame
        warning={tr('拉黑后，对方将无法搜索到你，也不能再给你发私信')}
        options={[{ label: tr('确认拉黑'), onTap: confirm, look: 'text-alert' }]}
        onCancel={() => sheet.close()}
      />
    )
  })
