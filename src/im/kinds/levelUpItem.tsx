/*
 * Draws the card that celebrates two people reaching a level, with their faces, the days they have
 * known each other and the dates. Level 4 and the value 520 are fixed words of the card, not read
 * from the message. The `cmd` is compared exactly, and the one in `levelNewsItem` differs only by
 * its capital L, so the two must not be merged.
 */
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { tr, trCount } from '../../core/translations'
import type { IntimacyModel, UserInfoModel } from '../../models/user'
import { wholeDays } from '../../relation/intimacy/wholeDays'
import { Face } from '../../ui/people/UserAvatar'
import { customItem, type MessageProps } from './MessageItemBuilder'

/**
 * A `startTime` of 0 means that no start is known. Both dates are then left empty, the end date
 * too.
 */
const dateOf = (time: number, { startTime }: IntimacyModel) =>
  startTime === 0 ? '' : formatEpochMillis(time, 'yyyy/MM/dd')

/** The card for two people who have reached intimacy level 4: it comes at that level only. */
export const levelUpItem = customItem('intimacy_level_upgrade', {
  isAlone: true,
  Look: IntimacyUpgradeCard,
})

function IntimacyUpgradeCard({ data: intimacy }: MessageProps<IntimacyModel>) {
  // Less than one whole day still counts as day 1.
  const days = Math.max(1, wholeDays(intimacy.startTime, intimacy.endTime))
  // Splitting at the number lets it be drawn larger while each language keeps its own word order.
  // With 12 days, "我们已经认识12天" gives "我们已经认识" and "天". The number has to stand in the sentence
  // exactly as `String(days)` writes it.
  const [before, after] = trCount('我们已经认识#天', days).split(String(days))
  return (
    <section class="mx-auto flex max-w-335 flex-col gap-12 rounded-20 bg-linear-to-br from-[#ff87c5] to-[#8f7bff] p-16 text-center">
      <h2 class="text-14 font-semibold text-balance">{tr('🎉恭喜你们亲密等级升至Lv.4，亲密值突破520啦~')}</h2>
      <div class="flex items-center justify-between gap-8">
        <Somebody user={intimacy.user1} />
        <p class="shrink-0 text-12 text-white/80">
          {tr('亲密值')}
          <b class="block font-number text-24 text-white">520</b>
        </p>
        <Somebody user={intimacy.user2} />
      </div>
      <p class="text-12">
        {before} <b class="font-number text-16">{days}</b> {after}
      </p>
      <p class="flex justify-between font-number text-11 text-white/80">
        <span>{dateOf(intimacy.startTime, intimacy)}</span>
        <span>{dateOf(intimacy.endTime, intimacy)}</span>
      </p>
    </section>
  )
}

/**
 * A missing user leaves the name empty, but the column keeps its width, so the value in between
 * stays centred.
 */
const Somebody = ({ user }: { user: UserInfoModel | null }) => (
  <div class="flex w-110 min-w-0 flex-col items-center gap-6 text-12">
    <Face source={user?.avatar} size={42} borderWidth={1.5} borderColor="#ffdb94" />
    <span dir="auto" class="max-w-full truncate">
      {user?.nickname}
    </span>
  </div>
)
