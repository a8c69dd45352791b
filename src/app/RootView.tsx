import { isFlagOn } from '../core/remoteFlags'
import { RoomFloatWindow } from '../room/page/RoomFloatWindow'
import { Announcer } from '../ui/announce'
import { LayerHost } from '../ui/layers/LayerHost'
import { LoadingHost } from '../ui/loading'
import { ToastHost } from '../ui/toast'
import { FlyBannerLayer } from './FlyBannerLayer'
import { TurnPhone } from './TurnPhone'

/** Everything that is drawn: the stack of pages, and what lies over all of them. */
export const RootView = () => (
  <>
    <LayerHost />
    {isFlagOn('is_switch') && (
      <>
        <RoomFloatWindow />
        <FlyBannerLayer />
      </>
    )}
    <LoadingHost />
    <ToastHost />
    <Announcer />
    <TurnPhone />
  </>
)
