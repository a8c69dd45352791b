/*
 * Opens a sheet on which applicants for a seat are accepted or refused, and its user can take or
 * leave a seat. The opener passes the room as the layer's argument, and one controller per layer
 * holds the list and the actions that the view calls. An answer goes to the server first, and the
 * row goes once that has worked. The sheet's own button runs through the room's seat service and
 * closes the sheet on success.
 */
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { RoomUser } from '../../models/room'
import { asSinglePage } from '../../net/asSinglePage'
import { AppButton, MainButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { MemberRow } from '../people/MemberRow'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { answerMicApplication, fetchMicApplications } from '../roomApi'

/** Shows who waited when it opened. Who asks meanwhile is counted by the button that opens it. */
class SeatApplications extends RoomSheetController {
  /**
   * Read once with `peek`, so the number in the heading stays while `answer` takes rows out of the
   * list.
   */
  readonly count = this.room.state.applicantCount.peek()
  /**
   * Fixed for as long as the sheet is open: it picks both the label and the action of the main
   * button, so a tap does what the label says even if the seat has changed meanwhile.
   */
  readonly isSeated = this.room.seats.mySeat !== null
  readonly list = this.own(
    new PagedListController(
      asSinglePage(() => fetchMicApplications(this.room.id)),
      ({ userId }) => userId,
    ),
  )

  answer = async ({ userId }: RoomUser, agree: boolean) => {
    // When the request doesn't work the row stays, so the same person can be answered again.
    if (!(await runAction(this, () => answerMicApplication(this.room.id, userId, agree)))) return
    this.list.removeWhere((other) => other.userId === userId)
    showToast(agree ? tr('上麦成功') : tr('已拒绝'))
  }

  toggleOwnMic = async () => {
    const { seats } = this.room
    // Both give false when nothing came of it, for example without permission for the microphone.
    // The sheet then stays open for another try.
    if (await (this.isSeated ? seats.leaveMic() : seats.takeMic())) this.sheet.close()
  }
}

const applications = atHand(
  screen(
    (sheet: SeatApplications['sheet']) => new SeatApplications(sheet),
    (all) => <MicApplicationsSheet all={all} />,
  ),
)

/** Lets managers answer those who have applied for a seat. */
export const showMicApplicationsSheet = (room: RoomController) =>
  openSheet('/mic_applies_sheet', applications, { room }, { barrierOpacity: 0 })

const MicApplicationsSheet = ({ all }: { all: SeatApplications }) => (
  <BottomSheetFrame class="flex h-[calc(540/812*100cqh)] flex-col">
    <h2 class="py-16 text-center text-16 font-semibold">
      {tr('上麦申请')} <span class="font-number text-12">{all.count}</span>
    </h2>
    <div class="min-h-0 flex-1">
      <PagedListView
        list={all.list}
        row={(user) => (
          <MemberRow user={user} from={all}>
            <Answer text={tr('拒绝')} onTap={() => all.answer(user, false)} />
            <Answer text={tr('同意')} look="border-accent text-accent" onTap={() => all.answer(user, true)} />
          </MemberRow>
        )}
      />
    </div>
    <MainButton class="mx-20 mt-8 shrink-0" onTap={all.toggleOwnMic}>
      {all.isSeated ? tr('我要下麦') : tr('我要上麦')}
    </MainButton>
  </BottomSheetFrame>
)

const Answer = ({ text, look = 'border-white/20', onTap }: { text: string; look?: string; onTap: () => unknown }) => (
  // The second tap of a quick finger would answer the next person, who has moved up.
  <AppButton class={`h-32 min-w-60 rounded-16 border px-8 text-14 ${look}`} onTap={onTap} takesOneTap>
    {text}
  </AppButton>
)
