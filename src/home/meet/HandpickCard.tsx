/*
 * Draws one person of the list and sends nearly every tap to the shared HandpickController:
 * opening the person, visiting, watching their room, greeting, and playing their voice. Only the
 * photos are handled here, by opening the preview page. The card picks its look and its main
 * button by whether the person's room is recommended. Strip adds the row of media, and VoiceTile
 * asks the controller how its voice stands.
 */
import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { HomeHandpickModel } from '../../models/meet'
import type { HandpickSoundCardModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { OpenRow } from '../../ui/list/OpenRow'
import { ConstellationTag } from '../../ui/people/ConstellationTag'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { HiButton } from '../../ui/people/HiButton'
import { Nickname } from '../../ui/people/Nickname'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { AppImage } from '../../ui/picture/AppImage'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { Spinner } from '../../ui/Spinner'
import type { HandpickController } from './HandpickController'

/**
 * Shared by the card and its strip, which get the same two values.
 */
interface Props {
  user: HomeHandpickModel
  /**
   * One controller serves the whole list, so the state of a voice is kept there and not in a card.
   */
  people: HandpickController
}

/** A person in the list "遇见心动": who they are, their voice and photos, and a button to greet or to join them. */
export function HandpickCard({ user, people }: Props) {
  // False without a room, and also for a room that is not recommended. In that last case the
  // avatar is still marked as live, but the button greets and does not lead to the room.
  const isRecommended = user.roomInfo?.isRecommend === true
  // Used by both the row and the name, so the two open the same thing; the avatar goes through
  // `visit` instead.
  const open = () => people.openUser(user)
  return (
    <OpenRow
      role="article"
      class={`px-20 py-16 ${isRecommended ? 'bg-linear-to-r from-[#ff487f]/20 to-[#ffdc27]/0' : ''}`}
      onOpen={open}
    >
      <header class="flex items-center gap-12">
        <UserAvatar
          user={user}
          size={40}
          isOnline={user.isOnline}
          isLive={!!user.roomInfo}
          onTap={() => people.visit(user)}
        />
        <div class="min-w-0 flex-1">
          <p class="flex items-center gap-4">
            <AppButton class="min-w-0 shrink text-16 font-semibold" onTap={open}>
              <Nickname name={user.nickname} isVip={user.isVip === 1} isOneLine />
            </AppButton>
            {/* Where both do not fit, the last badges go, and not the name. */}
            <span class="h-16 min-w-0 shrink-1000 overflow-hidden">
              <UserBadgeRow user={{ isVip: user.isVip, medalIds: user.tags }} height={16} />
            </span>
          </p>
          <p class="flex items-center gap-8 pt-4">
            <GenderAgeTag gender={user.gender} birthday={user.birthday} />
            <ConstellationTag birthday={user.birthday} />
          </p>
        </div>
        {isRecommended ? (
          <AppButton
            class="h-28 min-w-56 gap-2 rounded-14 bg-accent px-8 text-12 font-semibold"
            onTap={() => people.watch(user)}
          >
            <PartyLiveTag size={14} />
            {tr('围观')}
          </AppButton>
        ) : (
          <HiButton class="h-28 min-w-56 px-8" onTap={() => people.sayHi(user)} />
        )}
      </header>
      {user.shortIntro && (
        <p class="own-direction pt-12 pl-52 text-14 leading-[1.4] wrap-anywhere text-[#ccc]">{user.shortIntro}</p>
      )}
      <Strip user={user} people={people} />
    </OpenRow>
  )
}

/** A row with their voice and their photos. */
function Strip({ user, people }: Props) {
  const { albumImgs: images, soundCard } = user
  // With neither photos nor a voice there is no row at all, so its padding leaves no gap under the
  // intro.
  if (images.length === 0 && !soundCard) return null
  // Each tag joins the person and the position, such as `handpick-7-0` and `handpick-7-1` for two
  // photos of user 7. The same strings mark the thumbnails and go to the preview, so both sides
  // must keep the same order.
  const heroTags = images.map((_, at) => `handpick-${user.userId}-${at}`)
  // The preview gets all photos and the position of the tapped one, not just a single image.
  const show = (initialIndex: number) => {
    const opening: ImagePreviewArguments = { images, heroTags, initialIndex }
    void navigateTo('/imagesPreview', { arguments: opening })
  }
  // The negative margin of 20 cancels the padding of the card, so the photos scroll up to its
  // edges. The left padding of 72 is that 20 plus 52, the indent of the intro: an avatar of 40 and
  // a gap of 12.
  return (
    <div class="scroll-row -mx-20 flex gap-12 pt-12 pr-20 pl-72">
      {soundCard && <VoiceTile card={soundCard} people={people} />}
      {images.map((image, at) => (
        <AppButton key={image} label={tr('查看图片')} onTap={() => show(at)}>
          <span class="block size-80 overflow-hidden rounded-8 bg-white/8" data-hero={heroTags[at]}>
            <AppImage source={image} width={80} height={80} isLazy />
          </span>
        </AppButton>
      ))}
    </div>
  )
}

/**
 * Shows the length of a voice and one of three pictures: playing, loading, or the play icon.
 */
function VoiceTile({ card, people }: { card: HandpickSoundCardModel; people: HandpickController }) {
  // Empty when this voice is neither playing nor loading. The label offers a pause in both of
  // those states, so a voice that is still loading is already announced as one to stop.
  const state = people.voiceStateOf(card)
  return (
    <AppButton
      class="size-80 overflow-hidden rounded-8 bg-linear-135 from-[#8a5bff] to-[#ff7fb0]"
      label={`${state ? tr('暂停') : tr('播放')} ${people.secondsOf(card)}″`}
      onTap={() => people.toggleVoice(card)}
    >
      <span class="absolute top-6 left-6 font-number text-12">{people.secondsOf(card)}″</span>
      {state === 'playing' && <PartyLiveTag size={24} />}
      {state === 'loading' && <Spinner size={20} />}
      {!state && <AppImage source="assets/images/home/handpick_icon_play.png" width={24} height={24} />}
    </AppButton>
  )
}
