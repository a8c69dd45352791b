/*
 * Ends a room's game by putting it back into the chat mode. Confirming first looks at the current
 * mode, then asks, then sends the request, and the sheet closes only when that succeeds. The
 * shared mode view is used with a single row that is marked from the start.
 */
import { atHand, screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { RoomPlayMode } from '../../models/room'
import { openSheet } from '../../ui/layers/open'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { updateRoomMode } from '../roomApi'
import { ModeSheet } from './ModeSheet'

/** Only back to talking: a game is chosen in `RoomGameListSheet`. */
const MODES = [{ mode: RoomPlayMode.normal, label: '闲聊模式' }] as const

class PlayModes extends RoomSheetController {
  confirm = async () => {
    // Already chatting: there is no game to close, so neither the question nor a request is
    // needed. The mode's translated name replaces the `#` in the message.
    if (this.room.state.info.peek()?.playMode === RoomPlayMode.normal) {
      this.sheet.close()
      return showToast(tr('当前已经是#哦～').replace('#', tr('闲聊模式')))
    }
    const isSure = await showConfirmDialog('room_play_mode_alert', {
      message: tr('切换模式后，游戏将关闭，确认要切换房间模式吗？'),
      confirmText: tr('确认切换'),
    })
    // The sheet closes by itself when the person leaves the room, which can happen while the
    // question is open. A late yes must not change a room they have left.
    if (isSure && !this.isClosed) await this.switchToChatMode()
  }

  private async switchToChatMode() {
    // Reported before the request, so a switch that then fails is counted too.
    trackEvent('voice_chat_room_game_change_click', { click_content: 0 })
    const answer = await runAction(this, () => updateRoomMode(this.room.id, RoomPlayMode.normal), '切换失败')
    if (answer) this.sheet.close()
  }
}

/**
 * Picking does nothing here, because the one row is already marked; only the two buttons act.
 */
const playModes = atHand(
  screen(
    (sheet: PlayModes['sheet']) => new PlayModes(sheet),
    ({ confirm, sheet }) => (
      <ModeSheet
        title="房间模式"
        modes={MODES}
        picked={RoomPlayMode.normal}
        onPick={() => {}}
        onCancel={() => sheet.close()}
        onConfirm={confirm}
      />
    ),
  ),
)

/** Lets a manager end the game, and go back to talking. */
export const showPlayModeSheet = (room: RoomController) =>
  openSheet('/room_play_mode_sheet', playModes, { room }, { barrierOpacity: 0 })
