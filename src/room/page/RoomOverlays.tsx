import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import { RoomGiftBannerLayer } from '../gifts/RoomGiftBanner'
import type { RoomController } from '../RoomController'

/** What lies over a room: the gift panel, and the animations and banners of gifts. */
export const RoomOverlays = ({ room: { gifts } }: { room: RoomController }) => (
  <>
    <GiftLayersSlot host={gifts.panelHost} />
    <RoomGiftBannerLayer effects={gifts.effects} />
  </>
)
