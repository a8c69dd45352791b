/*
 * Draws the avatar, name, tags and intro of a letter's sender, taken from the controller's
 * `picked` value. It only displays: the newcomer tag is a plain image with a text alternative, and
 * there is no button for options.
 */
import { tr } from '../../core/translations'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { BalloonLetterController } from './BalloonLetterController'

/** Who wrote the letter. Its place is kept free until that is known. */
export function SenderHeader({ letter }: { letter: BalloonLetterController }) {
  // Undefined until `picked` holds an answer with data; the header then stays empty but keeps its
  // height of 54.
  const sender = letter.picked.value?.data
  return (
    <header class="flex h-54 shrink-0 items-center gap-12">
      {sender && (
        <>
          <UserAvatar user={sender} size={54} borderWidth={2} />
          <div class="min-w-0 flex-1">
            <p class="flex items-center gap-6">
              <b class="truncate text-16">{sender.nickname}</b>
              <GenderAgeTag gender={sender.gender} birthday={sender.birthday} />
              {sender.isNewUser && (
                <AppImage source="assets/icons/tag_noob.png" width={22} height={22} alt={tr('新人')} />
              )}
            </p>
            <p class="truncate pt-4 text-12 opacity-60">{sender.shortIntro}</p>
          </div>
        </>
      )}
    </header>
  )
}
