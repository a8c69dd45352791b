import { isFlagOn } from '../core/remoteFlags'
import { LayerHost } from '../ui/layers/LayerHost'
import { LoadingHost } from '../ui/loading'
import { ToastHost } from '../ui/toast'
import { FlyBannerLayer } from './FlyBannerLayer'

/** The stack of pages, and what lies over all of them. */
export const RootView = () => (
  <>
    <LayerHost />
    {isFlagOn('is_switch') && <FlyBannerLayer />}
    <LoadingHost />
    <ToastHost />
  </>
)
