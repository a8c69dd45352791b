/*
 * Sends invitations through the message hub, as the server would, and checks which of them the
 * manager shows. An invitation that comes at a wrong moment is dropped, not kept for later, so the
 * test has to call again after each change.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { clearStackTo, installRoutes } from '../../core/navigation'
import { atHand, plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { isAppSeen } from '../../core/upToDate'
import { ElementType, ImMessage } from '../../models/im'
import { showDialog } from '../../ui/layers/open'
import { RoomRecommendPopupManager } from './RoomRecommendPopupManager'

test('a room calls only who looks at the main page, with nothing open over it', async () => {
  await startTestCloud()
  const nothing = () => null as never
  installRoutes({ '/main': { load: atHand(plainScreen(nothing)) } })
  void clearStackTo('/main' as never)
  const calls = new RoomRecommendPopupManager()
  onTestFinished(() => calls.dispose())
  // The style picks the form: 1 is the banner and 2 the card.
  const call = (popup_style: number) => {
    const data = JSON.stringify({ cmd: 'room_recommend', data: { room_id: 5, popup_style } })
    find('ImMessageHub').dispatchMessage(ImMessage.of({ id: 'call', elementType: ElementType.custom, data }))
  }
  void showDialog('question', nothing)
  call(1)
  expect(calls.banner.value).toBeNull()
  layers.peek().at(-1)!.close()
  // The main page is in sight again, but no kind has the number 3, so nothing is shown.
  call(3)
  expect(calls.banner.value).toBeNull()
  // This signal is shared by the whole module, so it is set back even if a check below fails.
  onTestFinished(() => void (isAppSeen.value = true))
  isAppSeen.value = false
  call(1)
  expect(calls.banner.value).toBeNull()
  isAppSeen.value = true
  call(1)
  expect(calls.banner.value).not.toBeNull()
  call(2)
  const card = layers.peek().at(-1)!
  expect(card.name).toBe('center_room_recommend_entrance')
  card.close()
})
