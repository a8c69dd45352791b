import { tr } from '../../core/translations'
import { ImageButton, MainButton } from '../../ui/AppButton'
import type { InputSheetOptions } from '../../ui/layers/InputSheetController'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { showToast } from '../../ui/toast'

interface Asked extends Pick<InputSheetOptions, 'title' | 'hint' | 'headerView'> {
  /** Said to who gives none. */
  missing: string
  /** True: it has arrived, and the sheet goes. */
  send: (reason: string) => Promise<boolean>
}

/** Nobody is refused or left without a word. */
export const showReasonSheet = ({ missing, send, ...header }: Asked) =>
  showInputSheet({
    ...header,
    maxLength: 200,
    multiline: true,
    cancelView: () => null,
    confirmView: ({ cancel }) => (
      <ImageButton source="assets/icons/close_simple.png" label={tr('关闭')} onTap={cancel} />
    ),
    extraView: ({ confirm }) => (
      <MainButton class="mx-20 mb-16 h-40 w-[calc(100%-40px)] rounded-20 text-14" onTap={confirm.value}>
        {tr('确定')}
      </MainButton>
    ),
    async confirmCheck(reason) {
      if (reason) return send(reason)
      showToast(missing)
      return false
    },
  })
