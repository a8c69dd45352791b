import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { MicMode } from '../../models/room'
import { AppButton, MainButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { runAction } from '../../ui/runAction'
import type { RoomController } from '../RoomController'
import { RoomSheet } from '../RoomSheet'
import { updateRoom } from './adminApi'

const MODES = [
  { mode: MicMode.free, label: '自由上麦模式' },
  { mode: MicMode.request, label: '申请上麦模式' },
]

class MicModes extends RoomSheet {
  private readonly now = this.room.state.info.peek()?.micMode
  readonly picked = reactive<number>(this.now ?? MicMode.free)

  confirm = async () => {
    const { value: mode } = this.picked
    if (mode === this.now || (await runAction(this, () => updateRoom(this.room.id, { mic_mode: mode }), '切换失败')))
      this.sheet.close()
  }
}

const micModes = atHand(
  screen(
    (sheet: MicModes['sheet']) => new MicModes(sheet),
    (modes) => <MicModeSheet modes={modes} />,
  ),
)

/** Whether seats can be taken, or have to be asked for. */
export const showMicModeSheet = (room: RoomController) =>
  openSheet('/room_mic_mode_sheet', micModes, { room }, { barrierOpacity: 0 })

const MicModeSheet = ({ modes: { picked, confirm, sheet } }: { modes: MicModes }) => (
  <BottomSheetFrame>
    <h2 class="pt-16 pb-8 text-center text-16 font-semibold">{tr('上麦模式')}</h2>
    {MODES.map(({ mode, label }) => (
      <AppButton key={mode} class="h-52 w-full px-20 text-16" onTap={() => void (picked.value = mode)}>
        <span class="flex-1 text-start">{tr(label)}</span>
        <Mark isOn={picked.value === mode} />
      </AppButton>
    ))}
    <div class="flex gap-12 px-20 pt-12 pb-16">
      <AppButton
        class="h-48 flex-1 rounded-24 border border-white/20 text-16 text-white/60"
        onTap={() => sheet.close()}
      >
        {tr('取消')}
      </AppButton>
      <MainButton class="flex-1" onTap={confirm}>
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
