/*
 * Turns the intimacy held by the `ChatPageController` into a badge for the navigation bar. The
 * server gives only a number; icon and level come from `IntimacyConfigService`. In each state the
 * badge takes up the same space.
 */
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { ChatPageController } from './ChatPageController'

/** The intimacy level of the two. A tap opens its sheet, which also says why the level is not known. */
export function RelationLevelBadge({ chat }: { chat: ChatPageController }) {
  const intimacy = chat.intimacy.value
  const level = intimacy && find('IntimacyConfigService').findLevel(intimacy.intimacyLevel)
  // No level means that the intimacy is unknown or that no level was found for its number. After a
  // failure a faint heart still leads to the sheet; otherwise an empty square keeps the place, so
  // that nothing shifts.
  if (!level)
    return chat.intimacyFailure.value ? (
      <ImageButton
        source="assets/images/relationship/personal_bg_heart.png"
        label={tr('亲密等级')}
        class="size-40 opacity-60"
        imageSize={32}
        onTap={chat.openChatIntimacySheet}
      />
    ) : (
      <span class="size-40" />
    )
  // Level 0 alone does not lock it: with a `startTime` other than 0 it reads "Lv.0".
  const isLocked = level.level === 0 && intimacy.startTime === 0
  const state = isLocked ? tr('待解锁') : `Lv.${level.level}`
  return (
    <AppButton class="size-40" label={`${tr('亲密等级')} ${state}`} onTap={chat.openChatIntimacySheet}>
      <AppImage
        class={isLocked ? 'opacity-60 grayscale' : ''}
        source={level.icon}
        width={32}
        height={32}
        fit="contain"
      />
      {isLocked && (
        <AppImage
          class="absolute! top-8"
          source="assets/images/relationship/personal_seat_lock.png"
          width={20}
          height={20}
        />
      )}
      <span
        class={`absolute bottom-0 rounded-8 px-5 font-number text-10 leading-14 font-semibold whitespace-nowrap ${isLocked ? 'bg-white text-[#808080] large:hidden' : 'bg-linear-to-r from-[#ff64ca] to-[#768cff]'}`}
      >
        {state}
      </span>
    </AppButton>
  )
}
