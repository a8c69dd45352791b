import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import { RoomGiftBannerLayer } from '../gifts/RoomGiftBanner'
import type { RoomController } from '../RoomController'

/** What lies over a room: the panel of gifts, their films, and their banners. */
export const RoomOverlays = ({ room: { gifts } }: { room: RoomController }) => (
  <>
    <GiftLayersSlot host={gifts.host} />
    <RoomGiftBannerLayer effects={gifts.effects} />
  </>
)
