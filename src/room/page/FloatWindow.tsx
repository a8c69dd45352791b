/*
 * Draws the small movable window that stands for a minimized room. The markup gives it a cover to
 * tap, which enters the same room again, and a button that closes the room through the
 * RoomManager. Where it stands is not kept in the component: makeFloatWindowMovable writes it
 * straight onto the element. The window turns inert while the topmost layer is not a page.
 */
import './floatWindow.css'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { isPage, layers } from '../../core/layers'
import { plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'
import { makeFloatWindowMovable } from './makeFloatWindowMovable'

export default plainScreen((room: RoomController) => <FloatWindow room={room} />)

function FloatWindow({ room }: { room: RoomController }) {
  const box = useRef<HTMLDivElement>(null)
  // A layout effect runs before the browser paints, so the window is never seen at an unplaced
  // spot. The empty list runs it once per mount, and the function it returns removes the listeners
  // on unmount.
  useLayoutEffect(() => makeFloatWindowMovable(box.current!), [])
  const manager = find('RoomManager')
  // Hidden under sheets and dialogs: it could cover their text or buttons.
  const isHidden = !layers.value.slice(-1).some(isPage)
  // The room's info can still be null. Then there is no cover, and a plain block of the same 80
  // pixels keeps the window's size.
  const { cover, title } = room.state.info.value ?? {}
  return (
    <div ref={box} class={`float-window ${isHidden ? 'is-aside' : ''}`} data-name="room_float_window" inert={isHidden}>
      <AppButton
        class="absolute inset-4 rounded-18 bg-white p-2"
        label={title}
        onTap={() => manager.enterRoom(room.id, '房间小窗')}
      >
        {cover ? (
          <span class="relative block size-80 overflow-hidden rounded-16">
            <AppImage source={cover} width={80} height={80} />
            <AppImage
              class="absolute inset-0"
              source="assets/images/room/float_window_quadrate_fg.png"
              width={80}
              height={80}
            />
            <span class="absolute bottom-6 left-1/2 -translate-x-1/2">
              <PartyLiveTag size={16} />
            </span>
          </span>
        ) : (
          <span class="block size-80 rounded-16 bg-page" />
        )}
      </AppButton>
      <ImageButton
        class="absolute top-0 right-0 size-24"
        source="assets/icons/close_circular_gray.png"
        label={tr('退出房间')}
        onTap={manager.closeFromFloatWindow}
      />
    </div>
  )
}
