/*
 * Builds the relation tab of one profile: a loading or failure view at first, then the days known,
 * the CP card and the seats, three to a row. The screen creates one RelationSectionController for
 * the owner and hands it to each part, so that they read the same values and send their taps to
 * the same place.
 */
import type { ProfileSectionInput } from '../../account/profileSections'
import { screen } from '../../core/Slot'
import { trCount } from '../../core/translations'
import { failureKind, StatusView } from '../../ui/StatusView'
import { wholeDays } from '../intimacy/wholeDays'
import { CpCard } from './CpCard'
import { RelationSectionController } from './RelationSectionController'
import { SeatCard } from './SeatCard'

/** The tab with somebody's relations: their CP, and a seat for each other one. */
export default screen(
  (owner: ProfileSectionInput) => new RelationSectionController(owner),
  (section) => <RelationSection section={section} />,
)

function RelationSection({ section }: { section: RelationSectionController }) {
  const failure = section.failure.value
  // Decided by detail and not by failure: while there is a detail, a failed reload leaves the
  // cards on screen.
  if (!section.detail.value) {
    return (
      <div class="pt-20 pb-40">
        {failure ? (
          <StatusView kind={failureKind(failure)} text={failure.errorMessage} onTap={section.reload} compact />
        ) : (
          <StatusView kind="loading" compact />
        )}
      </div>
    )
  }
  // Seats without info have no union id, so their position serves as key.
  return (
    <div class="flex flex-col gap-12 px-20 pb-24">
      <DaysKnown section={section} />
      <CpCard section={section} />
      <div class="grid grid-cols-3 gap-8">
        {section.seats.value.map((seat, at) => (
          <SeatCard key={seat.info?.relationUnionId ?? at} seat={seat} section={section} />
        ))}
      </div>
    </div>
  )
}

/** For how many days they and the person who looks have known each other. */
function DaysKnown({ section }: { section: RelationSectionController }) {
  // While toMe is null, startTime counts as 0 and endTime stays undefined.
  const { startTime = 0, endTime } = section.toMe.value ?? {}
  const days = wholeDays(startTime, endTime)
  // On one's own page, or at 0 days, a low spacer takes the place of the sentence.
  if (section.owner.isOwn || days === 0) return <div class="h-8" />
  return (
    <p class="flex h-40 items-center justify-center text-12 text-white/60">
      {trCount('相识#天，让关系更亲密些吧～', days)}
    </p>
  )
}
