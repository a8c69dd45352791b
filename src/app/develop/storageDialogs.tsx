/*
 * Opens the dialogs for adding an entry and for clearing the storage, and leaves the change itself
 * to the callbacks it is given. Clearing takes two steps, a bottom sheet and then a question,
 * before `clearAll` runs.
 */
import { reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { ToolField } from './toolParts'

export function showAddDialog(add: (key: string, value: string) => void) {
  // Made anew at each opening, so the fields start out empty.
  const key = reactive('')
  const value = reactive('')
  return showConfirmDialog('add_storage_entry', {
    title: tr('添加新数据'),
    titleAlign: 'start',
    messageAlign: 'start',
    message: (
      <span class="flex flex-col gap-8">
        <ToolField label={tr('键名')} hint="" value={key} />
        <ToolField label={tr('值')} hint="" value={value} />
        <span class="text-12 text-muted">{tr('支持字符串、数字、布尔值(true/false)、null')}</span>
      </span>
    ),
    confirmText: tr('添加'),
    // Read at the moment of confirming, so `add` gets the text as last typed, neither trimmed nor
    // parsed.
    onConfirm: () => add(key.peek(), value.peek()),
  })
}

export const showStorageMenu = (clearAll: () => void) =>
  showSheet('storage_menu_sheet', (sheet) => (
    <BottomSheetFrame>
      <AppButton
        class="my-12 h-56 w-full text-16 text-danger"
        onTap={() => {
          // The sheet is closed first, so that the question does not stand on top of it.
          sheet.close()
          void confirmClearAll(clearAll)
        }}
      >
        {tr('清空所有数据')}
      </AppButton>
    </BottomSheetFrame>
  ))

const confirmClearAll = (clearAll: () => void) =>
  showConfirmDialog('confirm_clear_all_storage', {
    title: tr('清空所有数据'),
    message: tr('确定要清空本地存储中的所有数据吗？此操作不可撤销。'),
    confirmColor: 'var(--color-danger)',
    onConfirm: clearAll,
  })
