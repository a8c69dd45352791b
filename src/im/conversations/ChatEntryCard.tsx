/*
 * Draws the tappable banner over the chats: a background picture at the bottom, then a row of
 * animated faces, the two texts and a label that looks like a button. The whole card is one
 * button, so a tap on the label enters a room just as a tap beside it does.
 */
import './chatEntry.css'
import { tr } from '../../core/translations'
import { enterRandomRoom } from '../../room/party/enterRandomRoom'
import { AppButton } from '../../ui/AppButton'
import { MarqueeText } from '../../ui/marquee/MarqueeText'
import { AppImage } from '../../ui/picture/AppImage'
import { StrokedText } from '../../ui/StrokedText'
import type { RecommendChatFloat } from './conversationApi'

/** The card above the chats that enters a random room. */
export const ChatEntryCard = ({ entry: { title, subTitle } }: { entry: RecommendChatFloat }) => (
  <AppButton
    class="relative mx-20 mt-4 mb-8 flex h-72 shrink-0 items-center gap-8 overflow-hidden rounded-16 pr-12 text-left"
    onTap={enterRandomRoom}
  >
    <AppImage class="absolute inset-0 size-full" source="assets/images/chat_float_bg.png" />
    <Faces />
    <span class="relative min-w-0 flex-1">
      <StrokedText class="block truncate text-16 font-bold" text={title} color="#fff" strokeColor="#3a1d4d" />
      <MarqueeText class="block text-12 text-white/90">{subTitle}</MarqueeText>
    </span>
    <span class="relative rounded-full bg-white px-12 py-6 text-12 font-semibold text-accent">{tr('去看看')}</span>
  </AppButton>
)

/** The visible faces, and one that is fading out. */
const FACES = 6

/**
 * The negative delays start the faces at different points of one animation: face 0 at its
 * beginning, face 1 as if 3 s had passed, face 5 as if 15 s had. `at % 3` gives 0, 1, 2, 0, 1, 2,
 * so three pictures serve six faces.
 */
const Faces = () => (
  <span class="entry-faces" aria-hidden="true">
    <span class="entry-row">
      {Array.from({ length: FACES }, (_, at) => (
        <span key={at} class="entry-face" style={{ animationDelay: `${at * -3}s` }}>
          <AppImage source={`assets/images/chat/rec_top_avatar_${at % 3}.png`} width={30} height={40} />
        </span>
      ))}
    </span>
  </span>
)
