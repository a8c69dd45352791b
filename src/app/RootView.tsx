import { LayerHost } from '../ui/LayerHost'
import { LoadingHost } from '../ui/loading'
import { ToastHost } from '../ui/toast'

/** The stack of pages, and what lies over all of them. */
export const RootView = () => (
  <>
    <LayerHost />
    <LoadingHost />
    <ToastHost />
  </>
)
