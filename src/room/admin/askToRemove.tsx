/*
 * Opens a sheet with one question, and runs the removal from its yes button while the sheet is
 * still there. The caller passes the texts and the request, and gets the outcome as the result of
 * the sheet.
 */
import { type AppText, tr } from '../../core/translations'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppButton, MainButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { runAction } from '../../ui/runAction'

interface Texts {
  question: AppText
  yes: AppText
  no: AppText
}

/** Asks, and then removes: true once the server has done it. If that fails, the question stays open. */
export const askToRemove = ({ question, yes, no }: Texts, remove: () => Promise<ApiResponse<unknown>>) =>
  showSheet<boolean>('/manage_users_list_confirm_sheet', (sheet) => (
    <BottomSheetFrame>
      <p class="py-20 text-center text-12 text-white/60">{tr(question)}</p>
      <div class="flex flex-col gap-12 px-20 pb-16">
        <MainButton
          onTap={async () => {
            // Closes only after `runAction` has reported success, so the result never runs ahead
            // of the server. The other button closes without a value: callers should test for
            // true.
            if (await runAction(sheet, remove)) sheet.close(true)
          }}
        >
          {tr(yes)}
        </MainButton>
        <AppButton class="h-48 rounded-24 border border-white/20 text-16 text-white/60" onTap={() => sheet.close()}>
          {tr(no)}
        </AppButton>
      </div>
    </BottomSheetFrame>
  ))
