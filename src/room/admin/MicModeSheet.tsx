/*
 * Holds the choice of a microphone mode locally until it is confirmed. Picking a mode only changes
 * `picked`, which redraws the marks; confirming sends it to the server and closes the sheet on
 * success.
 */
import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { MicMode } from '../../models/room'
import { openSheet } from '../../ui/layers/open'
import { runAction } from '../../ui/runAction'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { updateRoom } from './adminApi'
import { ModeSheet } from './ModeSheet'

const MODES = [
  { mode: MicMode.free, label: '自由上麦模式' },
  { mode: MicMode.request, label: '申请上麦模式' },
] as const

class MicModes extends RoomSheetController {
  /**
   * Read once, as the sheet opens. If the room's info is not known yet this is undefined, and
   * `picked` starts at the free mode.
   */
  private readonly current = this.room.state.info.peek()?.micMode
  readonly picked = reactive<number>(this.current ?? MicMode.free)

  confirm = async () => {
    const { value: mode } = this.picked
    // An unchanged mode closes the sheet without a request. With an unknown current mode even the
    // preselected free one differs from undefined, so it is sent. When the request fails, the
    // sheet stays open with the choice kept.
    if (
      mode === this.current ||
      (await runAction(this, () => updateRoom(this.room.id, { mic_mode: mode }), '切换失败'))
    )
      this.sheet.close()
  }
}

const micModes = atHand(
  screen(
    (sheet: MicModes['sheet']) => new MicModes(sheet),
    ({ picked, confirm, sheet }) => (
      <ModeSheet
        title="上麦模式"
        modes={MODES}
        picked={picked.value}
        onPick={(mode) => void (picked.value = mode)}
        onCancel={() => sheet.close()}
        onConfirm={confirm}
      />
    ),
  ),
)

/** Lets a manager choose whether people take a seat freely or have to apply for it. */
export const showMicModeSheet = (room: RoomController) =>
  openSheet('/room_mic_mode_sheet', micModes, { room }, { barrierOpacity: 0 })
