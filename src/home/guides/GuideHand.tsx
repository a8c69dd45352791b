import './guide.css'
import { AppImage } from '../../ui/picture/AppImage'

/** An animated hand that points at what can be tapped. */
export const GuideHand = ({ class: place, size = 48 }: { class: string; size?: number }) => (
  <AppImage
    class={`guide-hand ${place}`}
    source="assets/images/home/balloon_send_guide_hand.png"
    width={size}
    height={size}
  />
)
