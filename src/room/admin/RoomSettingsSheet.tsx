/*
 * Builds the bottom sheet behind a room's menu. The controller turns the room's state into a list
 * of entries, and the component draws a button for each, whose tap runs the entry's `open`. The
 * list is computed while the controller is built, and again on a change of `myInfo` if that was
 * still empty then. `atHand(screen(...))` joins the two halves: the view reads `entries.value`, so
 * a recomputed list replaces the shown one.
 */
import { reportRoute } from '../../account/feedback/reportRoute'
import { replaceWith } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { AppImage } from '../../ui/picture/AppImage'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { clearSeatCharmValues, updateRoom } from './adminApi'
import { showMicModeSheet } from './MicModeSheet'
import { showPlayModeSheet } from './PlayModeSheet'
import { showRoomManageSheet } from './RoomManageSheet'

/**
 * `label` is also the key of the button, so two entries shown together must not share one. `icon`
 * is a part of a file name: 'manage' becomes `assets/images/room/setting_manage.png`.
 */
interface Entry {
  label: AppText
  icon: string
  /** Null: there is nothing behind it yet. */
  open: (() => unknown) | null
}

export class RoomSettings extends RoomSheetController {
  /** Opens another sheet in place of this one. */
  private openInstead = (show: (room: RoomController) => unknown) => () => {
    // Closed before the other sheet is opened, so that the two never lie on top of each other.
    this.sheet.close()
    void show(this.room)
  }

  private invite = () => {
    void replaceWith('/inviteList')
    trackEvent('voice_chat_room_friend_invite_click')
  }

  private report = () => void replaceWith(reportRoute('room', this.room.id))

  private clearCharm = async () => {
    // Without a yes no request is sent. This sheet stays open behind the dialog, unlike in
    // `setTextMute`.
    const isSure = await showConfirmDialog('clear_gift_value_alert', {
      message: tr('清除后，房间麦位魅力值都将从0开始计算，确定清除吗？'),
      confirmText: tr('清除'),
    })
    if (isSure && (await runAction(this, () => clearSeatCharmValues(this.room.id)))) showToast(tr('操作成功'))
  }

  private setTextMute = async (isMuted: boolean) => {
    // The sheet is closed before the request is sent, so `runAction` gets the room and not this
    // controller.
    const { room } = this
    if (isMuted) trackEvent('audio_chat_room_message_off')
    this.sheet.close()
    if (await runAction(room, () => updateRoom(room.id, { text_mute: isMuted })))
      showToast(tr(isMuted ? '已关闭房间公屏功能' : '已开启房间公屏功能'))
  }

  /** What the person may do in this room, as of when the sheet opened. Stays below the fields that it uses. */
  readonly entries = reactive(this.allowedEntries())

  constructor(sheet: RoomSettings['sheet']) {
    // Field initialisers run right after this call, so `entries` is already computed when the
    // lines below run.
    super(sheet)
    const { myInfo } = this.room.state
    // On a slow connection their role comes later than the room.
    if (!myInfo.peek()) this.own(onChange(myInfo, () => void (this.entries.value = this.allowedEntries())))
  }

  private allowedEntries(): readonly Entry[] {
    const { myInfo, hasManagerRights, isRoomOwner, isCompereOrAbove, info, showsRoomData } = this.room.state
    // Read with `peek`: a later change of rights does not rebuild the list by itself.
    const isManager = hasManagerRights.peek()
    // As long as `info` is missing, the room counts as not muted, and the entry offers to switch
    // the text chat off.
    const isMuted = info.peek()?.textMute ?? false
    // False and null stand for what this person may not do; the filter at the end drops them and
    // keeps the order. A known guest without any rights gets two entries, to invite and to report.
    const entries: (Entry | false | null)[] = [
      isManager && { label: '房间管理', icon: 'manage', open: this.openInstead(showRoomManageSheet) },
      isManager && { label: '房间模式', icon: 'play_mode', open: this.openInstead(showPlayModeSheet) },
      isManager && { label: '上麦模式', icon: 'mic_mode', open: this.openInstead(showMicModeSheet) },
      { label: '邀请好友', icon: 'invite', open: this.invite },
      myInfo.peek() && !isRoomOwner.peek() && { label: '举报', icon: 'report', open: this.report },
      isManager && showsRoomData.peek() && { label: '房间数据', icon: 'data', open: null },
      isCompereOrAbove.peek() && { label: '清除魅力值', icon: 'clear_gift_value', open: this.clearCharm },
      isCompereOrAbove.peek() && {
        label: isMuted ? '开启公屏' : '关闭公屏',
        icon: 'clear',
        // Label and action come from the same reading of `isMuted`, so a tap sends what the label
        // promised, even if the room has changed since.
        open: () => this.setTextMute(!isMuted),
      },
    ]
    return entries.filter((entry) => !!entry)
  }
}

/**
 * The component is named inside an arrow function because it is a `const` declared further down:
 * reading it while the module loads would throw.
 */
const settings = atHand(
  screen(
    (sheet: RoomSettings['sheet']) => new RoomSettings(sheet),
    ({ entries }) => <RoomSettingsSheet entries={entries.value} />,
  ),
)

/** The room's menu: what the person may change, inviting friends, and reporting the room. */
export const showRoomSettingsSheet = (room: RoomController) =>
  openSheet('/room_setting_sheet', settings, { room }, { barrierOpacity: 0 })

/**
 * Up to four entries share one row evenly; from the fifth on they go into a grid of four columns,
 * so eight entries fill two rows.
 */
const RoomSettingsSheet = ({ entries }: { entries: readonly Entry[] }) => (
  <BottomSheetFrame>
    <h2 class="pt-16 pb-20 text-center text-16 font-semibold">{tr('房间设置')}</h2>
    <div class={`px-12 pb-24 ${entries.length > 4 ? 'grid grid-cols-4 items-start gap-y-24' : 'flex justify-evenly'}`}>
      {entries.map(({ label, icon, open }) => (
        <AppButton key={label} class="flex-col gap-8 text-12" onTap={open}>
          <AppImage source={`assets/images/room/setting_${icon}.png`} width={40} height={40} />
          <span class="w-full text-center leading-16">{tr(label)}</span>
        </AppButton>
      ))}
    </div>
  </BottomSheetFrame>
)
