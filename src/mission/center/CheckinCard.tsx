/*
 * Draws the check-in week of the mission centre as a row that scrolls sideways, with the streak
 * above and today's button below. `LoadableView` hands the loaded week to `Week`, and a tap goes
 * to the controller's `checkInToday`, which asks for the week again. The new answer then redraws
 * the cells and the button.
 */
import { tr, trCount } from '../../core/translations'
import type { SigningModel } from '../../models/mission'
import { AppButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { useCenteredChild } from '../../ui/list/useCenteredChild'
import { CheckinDayCell } from '../checkIn/CheckinDayCell'
import { buildCheckinDays, checkinDayState } from '../checkIn/checkinDays'
import type { MissionCenterController } from './MissionCenterController'

/** The seven days of the week, and the button for today. */
export const CheckinCard = ({ center }: { center: MissionCenterController }) => (
  <section class="mx-16 grid h-212 shrink-0 items-center rounded-20 bg-linear-to-b from-[#ffd9b8] to-white text-page">
    <LoadableView of={center.checkin.info} imageSize={72} compact>
      {(info) => <Week info={info} checkIn={center.checkInToday} />}
    </LoadableView>
  </section>
)

const Week = ({ info, checkIn }: { info: SigningModel; checkIn: () => unknown }) => {
  const { continuousDays: days, todayFinished: isDone } = info
  // The number gets its own style, so the translated sentence is cut around it: 3 days give '已连续'
  // and '天签到并领取福利'. Where a language puts the number first, `before` is empty and the padding on
  // its left goes too.
  const [before, after] = trCount('已连续#天签到并领取福利', days).split(String(days))
  // Days count from 1 and children from 0: on day 3 the child at 2 is centred.
  const row = useCenteredChild<HTMLUListElement>(info.todayCheckinDay - 1)
  return (
    <div class="min-w-0">
      <p class="px-16 text-12">
        {before}
        <span class={`pr-4 font-number text-16 font-semibold text-[#ff726a] ${before && 'pl-4'}`}>{days}</span>
        {after}
      </p>
      <ul ref={row} class="relative scroll-row mt-10 flex gap-10 px-16" tabIndex={0}>
        {buildCheckinDays(info).map((day) => (
          <CheckinDayCell key={day.day} info={day} state={checkinDayState(info, day.day)} class="h-86 w-60" />
        ))}
      </ul>
      <AppButton
        class={`mx-auto mt-16 flex h-40 w-230 rounded-20 bg-page text-14 font-semibold text-white ${isDone ? 'opacity-20' : ''}`}
        onTap={isDone ? null : checkIn}
      >
        {isDone ? tr('已签到') : tr('立即签到')}
      </AppButton>
    </div>
  )
}
