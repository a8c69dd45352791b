/*
 * Lists the tracked events with their count in the heading, and a line of text while there are
 * none. Each row shows the name, the local time and the properties as JSON.
 */
import { type TrackedEvent, trackedEvents } from '../../core/tracking'
import { tr } from '../../core/translations'
import { writeJson } from '../../models/json'
import { ToolSection } from './toolParts'

/** The events that the app reports to its statistics, newest first. */
export function EventsSection() {
  // The list is drawn in the order in which it is kept; nothing is sorted here. Rows are keyed by
  // event id, so events of the same name stay apart.
  const events = trackedEvents.value
  return (
    <ToolSection title={tr('埋点事件')} aside={<span class="font-number text-12 text-muted">{events.length}</span>}>
      <ol class="rounded-16 bg-white/5 px-14 py-4" translate={false}>
        {events.map((event) => (
          <EventRow key={event.id} event={event} />
        ))}
        {events.length === 0 && <li class="py-12 text-13 text-muted">{tr('还没有事件')}</li>}
      </ol>
    </ToolSection>
  )
}

/**
 * An event without properties gets no second line, rather than an empty pair of braces.
 */
const EventRow = ({ event: { name, properties, time } }: { event: TrackedEvent }) => (
  <li class="border-b border-white/5 py-8 select-text last:border-0">
    <p class="flex justify-between gap-12 text-13">
      <span class="min-w-0 break-all">{name}</span>
      <time class="shrink-0 font-number text-11 text-muted">{new Date(time).toLocaleTimeString('zh-CN')}</time>
    </p>
    {Object.keys(properties).length > 0 && (
      <p class="mt-2 font-mono text-11 break-all text-white/60">{writeJson(properties)}</p>
    )}
  </li>
)
