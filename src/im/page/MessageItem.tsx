/*
 * Finds the kind that accepts a message, lets it read the message's data, and draws its look,
 * either alone or inside the frame that gives a row its surroundings.
 */
import './message.css'
import { find } from '../../core/services'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import type { MessagePageController } from './MessagePageController'
import { MessageRowFrame } from './MessageRowFrame'
import type { MessageRow } from './toRows'

interface Props {
  row: MessageRow
  /** The first one whose `isOf` accepts a message draws it. */
  kinds: readonly MessageItemBuilder[]
  page: MessagePageController
}

/** One message of a list, with the time above it. */
export function MessageItem({ row: { message, label }, kinds, page }: Props) {
  const kind = kinds.find((one) => one.isOf(message))
  const data = kind?.read(message, page)
  // A message that no kind accepts, or from which its kind reads null, takes no room in the list,
  // not even for its time label.
  if (!kind || data === null) return null
  const isOwn = message.sender === find('UserStore').userId
  const look = <kind.Look message={message} data={data} isOwn={isOwn} page={page} />
  return (
    <div class="px-16 py-8">
      {label && !kind.hasOwnTime && <p class="pb-16 text-center text-12 text-muted">{label}</p>}
      {kind.isAlone ? (
        look
      ) : (
        <MessageRowFrame message={message} isOwn={isOwn} page={page} textToCopy={kind.textToCopy?.(data) ?? null}>
          {look}
        </MessageRowFrame>
      )}
    </div>
  )
}
