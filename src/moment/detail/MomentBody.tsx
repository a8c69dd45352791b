/*
 * Draws the loaded moment, or an empty block as long as there is none. The timestamp is multiplied
 * by 1000 for the formatter, so 1700000000 goes in as 1700000000000.
 */
import { formatRelativeTime } from '../../core/formatRelativeTime'
import { WrittenText } from '../../ui/WrittenText'
import { MomentPictures } from '../card/MomentPictures'
import type { MomentDetailController } from './MomentDetailController'

/** The whole text, the pictures, and how long ago it was. */
export function MomentBody({ detail }: { detail: MomentDetailController }) {
  const { value: moment } = detail.moment
  if (!moment) return <div class="h-120 shrink-0" />
  // The picture row takes back the section's padding of 20 on both sides, hence the extra 40px.
  return (
    <section class="flex shrink-0 flex-col items-start gap-12 px-20 pt-8">
      {moment.content && <WrittenText text={moment.content} lines={80} class="w-full text-14 select-text" />}
      <MomentPictures
        images={moment.images}
        tag={`detail-${moment.id}`}
        rowClass="-mx-20 max-w-none w-[calc(100%+40px)] px-20"
      />
      <p class="text-12 text-muted">{formatRelativeTime(moment.createTimestamp * 1000)}</p>
    </section>
  )
}
