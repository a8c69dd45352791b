import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { BottomSheetFrame } from './BottomSheetFrame'
import { showSheet } from './open'

/** The content of a sheet that offers a list of options, and "cancel". */
export const OptionsFrame = ({ warning, options, onCancel }: Props) => (
  <BottomSheetFrame background="#1d1525">
    {warning && <p class="p-24 text-center text-12 text-white/60">{warning}</p>}
    {options.map(
      ({ label, onTap, look = '' }) =>
        onTap && (
          <AppButton key={label} class={`h-56 w-full text-16 font-semibold ${look}`} onTap={onTap}>
            {label}
          </AppButton>
        ),
    )}
    <AppButton class="h-56 w-full text-16 font-medium text-white/60" onTap={onCancel}>
      {tr('取消')}
    </AppButton>
  </BottomSheetFrame>
)

interface Option {
  label: string
  /** Without it there is no such row. */
  onTap?: (() => unknown) | null
  look?: string
}

interface Props {
  /** Says above the options what they lead to. */
  warning?: string
  options: readonly Option[]
  onCancel: () => void
}

/** Offers a few things to do with something. The sheet closes before one is done. */
export const showOptions = (name: string, options: readonly Option[]) =>
  showSheet(name, (sheet) => {
    const rows = options.map(({ label, onTap, look }) => ({
      label,
      look,
      onTap:
        onTap &&
        (() => {
          sheet.close()
          return onTap()
        }),
    }))
    return <OptionsFrame options={rows} onCancel={() => sheet.close()} />
  })
