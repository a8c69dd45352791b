/*
 * Draws one banner of `FlyBannerQueue`: background, faces, a running line of words and pictures,
 * and a button if it leads to a room. CSS animations bring it in and take it out, timed by the
 * constants that the queue uses for its own timer, so both stay in step. `FlyBannerLayer` loads
 * the default export on demand.
 */
import './flyBanner.css'
import { plainScreen } from '../core/Slot'
import { find } from '../core/services'
import { tr } from '../core/translations'
import type { FlyBannerElementModel, FlyBannerModel } from '../models/flyBanner'
import { MarqueeText } from '../ui/marquee/MarqueeText'
import { parseHexColor } from '../ui/parseHexColor'
import { AvatarStack } from '../ui/people/AvatarStack'
import { AppImage } from '../ui/picture/AppImage'
import { ARRIVING_MS, type FlyingBanner, LEAVING_MS } from './FlyBannerQueue'

/** The `sceneType` of a banner that leads to a room. */
const ROOM_SCENE = 2
const MAX_FACES = 3
const LINE_SPEED = 120

export default plainScreen((flight: FlyingBanner) => <FlyBanner {...flight} />)

/**
 * The two times in each animation style belong to arriving and leaving, in that order. With a stay
 * of 4000 ms, leaving starts at 1200 + 4000 = 5200 ms and ends at 6000, and the queue moves on at
 * 6100.
 */
function FlyBanner({ banner, stayMs }: FlyingBanner) {
  const { link } = banner
  // Faces of 26 that overlap by 8 add 18 each, so n faces span 18n + 8. With the 10 at the left
  // edge, the words start at 18n + 18: 72 for three faces, and 10 without any.
  const faces = Math.min(banner.avatars.length, MAX_FACES)
  const open = () => find('JumpManager').handleLink(link)
  // A room banner without a link gets no button, and its words then run on to 8 from the right
  // edge instead of 60.
  const leadsToRoom = banner.sceneType === ROOM_SCENE && link !== ''
  return (
    <div
      class="fly-banner"
      style={{
        animationDuration: `${ARRIVING_MS}ms, ${LEAVING_MS}ms`,
        animationDelay: `0ms, ${ARRIVING_MS + stayMs}ms`,
        pointerEvents: link ? 'auto' : 'none',
      }}
      role={link ? 'link' : undefined}
      tabIndex={link ? 0 : undefined}
      onClick={open}
      onKeyDown={({ key }) => key === 'Enter' && open()}
    >
      <AppImage
        class="absolute inset-0 size-full"
        source={banner.bgImg || 'assets/images/home/home_fly_bg.png'}
        fit="fill"
        noThumbnail
      />
      <div class="fly-banner-light">
        <AppImage source="assets/images/home/home_fly_light.png" height={32} />
      </div>
      {faces > 0 && (
        <div class="absolute inset-y-0 left-10 flex items-center">
          <AvatarStack avatars={banner.avatars} maxShown={MAX_FACES} size={26} overlap={8} borderWidth={1} />
        </div>
      )}
      <RunningLine banner={banner} left={faces ? 18 * faces + 18 : 10} right={leadsToRoom ? 60 : 8} />
      {leadsToRoom && (
        <span class="absolute right-8 flex h-20 items-center rounded-10 bg-white px-6 text-10 text-black">
          {tr('去围观')}
          <AppImage source="assets/images/home/home_fly_btn_arrow.png" width={9} height={9} />
        </span>
      )}
    </div>
  )
}

/** The words of a banner, and pictures among them. */
const RunningLine = ({ banner, left, right }: { banner: FlyBannerModel; left: number; right: number }) => (
  <div class="fly-banner-words" style={{ left: `${left}px`, right: `${right}px` }}>
    <MarqueeText class="w-full text-12" speed={LINE_SPEED} startDelayMs={ARRIVING_MS}>
      <span class="pl-8">{banner.elements.map(drawElement)}</span>
    </MarqueeText>
  </div>
)

/**
 * A picture wins over text in the same element. `whitespace-pre` keeps the spaces at the ends of a
 * piece, which would otherwise collapse where coloured and plain pieces meet.
 */
function drawElement({ text, image, color }: FlyBannerElementModel) {
  if (image) return <AppImage class="mx-4 inline-block align-middle" source={image} height={32} fit="fit-height" />
  return (
    <span class={`whitespace-pre ${color ? 'font-semibold' : ''}`} style={{ color: parseHexColor(color) }}>
      {text}
    </span>
  )
}
