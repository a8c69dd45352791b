/*
 * Turns a fixed list of durations into buttons on a bottom sheet. A tap closes the sheet with that
 * number of minutes, which becomes the caller's result.
 */
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { formatDurationMinutes } from '../formatDurationMinutes'

/**
 * Half an hour, two hours, a day (24 × 60 = 1440) and a week (7 × 1440 = 10 080). Zero cannot be a
 * choice: askAndKickOut takes a falsy result as cancelled.
 */
const MINUTES = [30, 120, 1440, 10_080]

/** Asks for how many minutes somebody is kicked out; undefined if cancelled. */
export const showKickOutDurationSheet = () =>
  showSheet<number>(
    '/room_kick_time_sheet',
    (sheet) => (
      <BottomSheetFrame hasHandle={false}>
        <h2 class="pt-20 pb-4 text-center text-12 text-white/60">{tr('选择踢出房间时间')}</h2>
        {MINUTES.map((minutes) => (
          <AppButton key={minutes} class="h-64 w-full text-16" onTap={() => sheet.close(minutes)}>
            {formatDurationMinutes(minutes, true)}
          </AppButton>
        ))}
        <AppButton class="h-64 w-full text-16 text-white/60" onTap={() => sheet.close()}>
          {tr('取消')}
        </AppButton>
      </BottomSheetFrame>
    ),
    { barrierOpacity: 0.3 },
  )
