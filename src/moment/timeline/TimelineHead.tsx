import { tr, trKnown } from '../../core/translations'
import type { MomentDate } from './momentDateParts'

/** The date of a moment: the time above it and, for the first of a day, the day beside it. */
export const TimelineHead = ({ date: { day, month, time, year } }: { date: MomentDate }) => (
  <>
    <p class="row-span-2 text-center font-number">
      {day && <span class="block text-24 leading-24 font-semibold">{day}</span>}
      {month && <span class="mt-4 block text-12 text-white/60">{trKnown(`${month}月`)}</span>}
    </p>
    <p class="font-number text-12 leading-16 text-muted">
      {time}
      {year && <span class="ml-8 inline-block">{tr('%年').replace('%', year)}</span>}
    </p>
  </>
)
