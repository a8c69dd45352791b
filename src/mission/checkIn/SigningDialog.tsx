/*
 * Shows the check-in week as a dialog and closes with the diamonds received, so that whoever
 * opened it can show the reward. `CheckinDialogController` adds the closing to the loading and
 * checking in of `CheckinController`. Closing without a check-in gives no value, and the opener
 * then shows no reward.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { trackEvent } from '../../core/tracking'
import { tr, trCount } from '../../core/translations'
import type { SigningModel } from '../../models/mission'
import { AppButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { CardWithClose } from './CardWithClose'
import { CheckinController } from './CheckinController'
import { CheckinDayCell } from './CheckinDayCell'
import { buildCheckinDays, checkinDayState } from './checkinDays'
import { showSigningSuccessDialog } from './showSigningSuccessDialog'

/** Closes with the diamonds that the check-in brought. */
class CheckinDialogController extends CheckinController {
  constructor(private dialog: Layer<SigningModel | null, number>) {
    // The week that was fetched before opening shows at once, while the base class asks for a
    // newer one.
    super(dialog.arguments)
    trackEvent('signin_page_show', { enter_type: 'app首次启动' })
  }

  close = () => this.dialog.close()
  /**
   * Null means failure and leaves the dialog open, with the week being loaded again. 0 is a
   * success: the dialog closes with it, and the reward is still shown. Hence the comparison with
   * null, not a test for truth.
   */
  checkInAndClose = async () => {
    const diamonds = await this.checkIn()
    if (diamonds === null) return
    // Whoever went back meanwhile has received them all the same.
    if (this.isClosed) void showSigningSuccessDialog(diamonds)
    else this.dialog.close(diamonds)
  }
}

export default screen(
  (dialog: Layer<SigningModel | null, number>) => new CheckinDialogController(dialog),
  (checkin) => <SigningDialog checkin={checkin} />,
)

const SigningDialog = ({ checkin }: { checkin: CheckinDialogController }) => (
  <CardWithClose title={tr('每日签到')} onClose={checkin.close}>
    <div class="grid min-h-252 items-center">
      <LoadableView of={checkin.info} compact>
        {(info) => <Week info={info} checkIn={checkin.checkInAndClose} />}
      </LoadableView>
    </div>
  </CardWithClose>
)

/**
 * Seven cells fill two rows of four, since the seventh day takes two columns: 4, then 1 + 1 + 2.
 * The streak is left out while it is 0. Once today is done the button has no tap, so a second
 * check-in cannot start from here.
 */
const Week = ({ info, checkIn }: { info: SigningModel; checkIn: () => unknown }) => {
  const { continuousDays: days, todayFinished: isDone } = info
  return (
    <div>
      {days >= 1 && (
        <p class="mx-auto -mt-8 mb-12 w-fit rounded-10 bg-linear-to-r from-[#ff9132] to-[#ffc100] px-10 text-12 leading-20 text-white">
          {trCount('已连续签到#天', days)}
        </p>
      )}
      <ul class="grid grid-cols-4 gap-6">
        {buildCheckinDays(info).map((day) => (
          <CheckinDayCell
            key={day.day}
            info={day}
            state={checkinDayState(info, day.day)}
            class={`h-88 ${day.day === 7 ? 'col-span-2' : ''}`}
          />
        ))}
      </ul>
      <AppButton
        class={`mt-20 h-44 w-full rounded-22 bg-page text-16 font-semibold text-white ${isDone ? 'opacity-20' : ''}`}
        onTap={isDone ? null : checkIn}
      >
        {isDone ? tr('已签到') : tr('立即签到')}
      </AppButton>
    </div>
  )
}
