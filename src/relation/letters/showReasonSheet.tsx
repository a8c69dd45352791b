import type { Layer } from '../../core/layers'
import { tr } from '../../core/translations'
import { ImageButton, MainButton } from '../../ui/AppButton'
import type { InputSheetOptions } from '../../ui/layers/InputSheetController'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { showToast } from '../../ui/toast'

interface Options extends Pick<InputSheetOptions, 'title' | 'hint' | 'headerView'> {
  /** Toast for an empty reason. */
  missing: string
  /** True closes the sheet. */
  send: (reason: string, sheet: Layer) => Promise<boolean>
}

/** Asks for a reason that has to be given, to refuse or to end a relation, and sends it. */
export const showReasonSheet = ({ missing, send, ...header }: Options) =>
  showInputSheet({
    ...header,
    maxLength: 200,
    multiline: true,
    outlivesPage: true,
    cancelView: () => null,
    confirmView: ({ cancel }) => (
      <ImageButton source="assets/icons/close_simple.png" label={tr('关闭')} onTap={cancel} />
    ),
    extraView: ({ confirm }) => (
      <MainButton class="mx-20 mb-16 h-40 w-[calc(100%-40px)] rounded-20 text-14" onTap={confirm.value}>
        {tr(' 确定')}
      </MainButton>
    ),
    async confirmCheck(reason, sheet) {
      if (reason) return send(reason, sheet)
      showToast(missing)
      return false
    },
  })
