import { isFlagOn } from '../core/remoteFlags'
import { RoomFloatWindow } from '../room/page/RoomFloatWindow'
import { Announcer } from '../ui/announce'
import { LayersView } from '../ui/layers/LayersView'
import { LoadingView } from '../ui/loading'
import { ToastView } from '../ui/toast'
import { FlyBannerLayer } from './FlyBannerLayer'
import { TurnPhone } from './TurnPhone'

/** Everything that is drawn: the stack of pages, and what lies over all of them. */
export const RootView = () => (
  <>
    <LayersView />
    {isFlagOn('is_switch') && (
      <>
        <FlyBannerLayer />
        <RoomFloatWindow />
      </>
    )}
    <LoadingView />
    <ToastView />
    <Announcer />
    <TurnPhone />
  </>
)
