/*
 * Draws a title, one row per mode and the buttons to cancel or confirm. It holds no state: the
 * caller passes in the picked mode and must pass a new one after `onPick` for the mark to move.
 * Nothing is applied before `onConfirm`, and closing the sheet is left to the caller as well.
 */
import { type AppText, tr } from '../../core/translations'
import { AppButton, MainButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'

interface Props {
  title: AppText
  modes: readonly { mode: number; label: AppText }[]
  /**
   * Compared strictly with each `mode`; a value that none of them has leaves all rows unmarked.
   */
  picked: number
  /**
   * Takes a plain number, so sheets with different mode enums can share this view.
   */
  onPick: (mode: number) => void
  onCancel: () => void
  onConfirm: () => unknown
}

/** The look of a sheet that switches a room between modes. */
export const ModeSheet = ({ title, modes, picked, onPick, onCancel, onConfirm }: Props) => (
  <BottomSheetFrame>
    <h2 class="pt-16 pb-8 text-center text-16 font-semibold">{tr(title)}</h2>
    {modes.map(({ mode, label }) => (
      <AppButton key={mode} class="h-52 w-full px-20 text-16" onTap={() => onPick(mode)}>
        <span class="flex-1 text-start">{tr(label)}</span>
        <Mark isOn={picked === mode} />
      </AppButton>
    ))}
    <div class="flex gap-12 px-20 pt-12 pb-16">
      <AppButton class="h-48 flex-1 rounded-24 border border-white/20 text-16 text-white/60" onTap={onCancel}>
        {tr('取消')}
      </AppButton>
      <MainButton class="flex-1" onTap={onConfirm}>
        {tr('确认切换')}
      </MainButton>
    </div>
  </BottomSheetFrame>
)

const Mark = ({ isOn }: { isOn: boolean }) => (
  <span class={`grid size-20 place-items-center rounded-full border-2 ${isOn ? 'border-accent' : 'border-white/30'}`}>
    {isOn && <span class="size-10 rounded-full bg-accent" />}
  </span>
)
