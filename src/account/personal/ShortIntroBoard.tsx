/*
 * Draws the introduction part of a personal page from the user record of the controller it is
 * given. Without a record only the background and the empty space for the text appear. With one
 * there is the quote mark and the written text, or a stock sentence if nothing was written. The
 * voice card needs a sound card with an address, and the row of tags needs at least one tag.
 */
import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'
import { WrittenText } from '../../ui/WrittenText'
import { SoundCardItem } from '../profile/SoundCardItem'
import { userTagsOf } from '../userTagsOf'
import type { PersonalPageController } from './PersonalPageController'

const SHORT_INTRO_LINES = 6

/** What somebody says about themselves: in writing, with their voice, and by what they like. */
export function ShortIntroBoard({ person }: { person: PersonalPageController }) {
  const user = person.user.value
  // No user gives an empty list, so the length check below needs no case for null and no empty
  // list is drawn.
  const tags = user ? userTagsOf(user) : []
  return (
    <section class="relative shrink-0 px-20 pt-28 pb-16">
      <AppImage class="absolute inset-x-0 top-0 w-full" source="assets/images/personal/personal_board_top.png" />
      <div class="absolute inset-x-0 top-[calc(57*var(--scale))] bottom-0 bg-page" />
      {user && (
        <span class="absolute top-14 left-14">
          <AppImage source="assets/images/personal/icon_quote.png" width={24} />
        </span>
      )}
      <div class="relative flex min-h-28 gap-8">
        <div class="min-w-0 flex-1 text-14">
          {user && (
            <WrittenText text={user.shortIntro || tr('这个人很懒，什么都没有留下...')} lines={SHORT_INTRO_LINES} />
          )}
        </div>
        {user?.soundCard?.url && <VoiceCard person={person} />}
      </div>
      {tags.length > 0 && (
        <ul class="relative mt-16 flex flex-wrap gap-12">
          {tags.map((tag) => (
            <li key={tag.id} class="flex h-24 items-center gap-4 rounded-12 bg-white/8 px-8 text-12 text-white/60">
              <AppImage source={tag.img} width={16} height={16} fit="contain" />
              {tag.name}
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}

/**
 * Stands outside the flexible text column and keeps its own height, so a long text does not
 * stretch it. The tip lies in the same box as the card and comes and goes with the controller's
 * signal.
 */
const VoiceCard = ({ person }: { person: PersonalPageController }) => (
  <div class="relative self-start">
    <SoundCardItem player={person.soundPlayer} like={person.soundLike} background="assets/images/sound_card_bg.png" />
    {person.showSoundCardBubble.value && (
      <span class="voice-tip">
        <AppImage class="absolute inset-0 size-full" source="assets/images/sound_card_tips.png" fit="fill" />
        <span class="relative">{tr('点击听一下我的声音吧')}</span>
      </span>
    )}
  </div>
)
