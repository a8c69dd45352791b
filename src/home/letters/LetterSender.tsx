/*
 * Draws the head of the letter's paper from what the controller has loaded: avatar, name, tags and
 * intro, plus a button for reporting. ReadLetter shows it above the words, and WriteLetter only
 * while a reply is being written. A tap on the newcomer tag explains it in an alert, while the
 * triangle hands over to the controller's options.
 */
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { UserAvatar } from '../../ui/people/UserAvatar'
import type { BalloonLetterController } from './BalloonLetterController'
import { showBalloonNewUserAlert } from './showBalloonNewUserAlert'

/** Who wrote the letter. Its place is kept free until that is known. */
export function LetterSender({ letter }: { letter: BalloonLetterController }) {
  // Undefined both before the answer is there and when it came without a letter. The header is as
  // tall as the avatar, 54, so nothing below it moves once the sender appears.
  const sender = letter.loaded.value?.data
  return (
    <header class="flex h-54 shrink-0 items-center gap-12">
      {sender && (
        <>
          <UserAvatar user={sender} size={54} borderWidth={2} />
          <div class="min-w-0 flex-1">
            <div class="flex items-center gap-6">
              <h2 dir="auto" class="truncate text-16 font-bold">
                {sender.nickname}
              </h2>
              <GenderAgeTag gender={sender.gender} birthday={sender.birthday} />
              {sender.isNewUser && (
                <ImageButton
                  class="size-22"
                  source="assets/icons/tag_noob.png"
                  imageSize={22}
                  label={tr('新人')}
                  onTap={showBalloonNewUserAlert}
                />
              )}
            </div>
            <p dir="auto" class="truncate pt-4 text-12 opacity-60">
              {sender.shortIntro}
            </p>
          </div>
          <ImageButton
            class="size-40 self-start"
            source="assets/icons/report_triangle.png"
            imageSize={24}
            label={tr('举报')}
            onTap={letter.showOptions}
          />
        </>
      )}
    </header>
  )
}
