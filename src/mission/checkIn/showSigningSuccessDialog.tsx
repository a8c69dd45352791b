import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { showDialog } from '../../ui/layers/open'
import { CardWithClose } from './CardWithClose'

/** Shows the diamonds that a check-in or a task has brought. Resolves when the dialog has closed. */
export const showSigningSuccessDialog = (diamonds: number) =>
  showDialog(
    'signing_success_dialog',
    ({ close }) => (
      <CardWithClose title={tr('领取成功')} onClose={() => close()}>
        <div class="mx-auto flex h-102 w-98 flex-col items-center justify-between rounded-20 bg-[#fffaf2] ring-1 ring-[#f8e4cc] ring-inset pt-16 pb-8">
          <Diamond size={48} source="assets/icons/diamond_white_border.png" />
          <span class="font-number text-14 font-semibold text-[#ff726a]">+{diamonds}</span>
        </div>
        <AppButton
          class="mx-auto mt-24 h-44 w-full rounded-22 bg-page text-16 font-semibold text-white"
          onTap={() => close()}
        >
          {tr('好哒')}
        </AppButton>
      </CardWithClose>
    ),
    { outlivesPage: true },
  )
