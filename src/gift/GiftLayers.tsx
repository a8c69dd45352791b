import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { BottomPanelOverlay } from '../ui/layers/BottomPanelOverlay'
import { GiftEffectPlayerView } from './effects/GiftEffectPlayerView'
import type { GiftPanelHost } from './GiftPanelHost'
import { GiftPanelView } from './panel/GiftPanelView'

/** The gift panel of a page, and the gift effects above it. */
export default plainScreen((host: GiftPanelHost) => (
  <>
    <BottomPanelOverlay label={tr('礼物')} isVisible={host.isPanelShown.value} onDismiss={host.close}>
      <GiftPanelView panel={host.panel} topUpScene={host.topUpScene} />
    </BottomPanelOverlay>
    {host.isInView.value && <GiftEffectPlayerView player={host.effectPlayer} />}
  </>
))
