import { type ReadonlySignal, reactive } from '../core/reactive'
import { tr } from '../core/translations'
import type { PartyModel } from '../models/party'
import { showConfirmDialog } from '../ui/layers/showConfirmDialog'
import { AppImage } from '../ui/picture/AppImage'
import { startsGame } from './games/playParameters'
import { fetchPartyRooms } from './roomApi'

/** Shows which room a link leads to, and what entering means. With id 0 it may be any. True: they want to. */
export function askToEnter(roomId: number, operation?: string) {
  const known = reactive<PartyModel | null>(null)
  if (roomId > 0)
    void fetchPartyRooms().then(({ data }) => (known.value = data?.find((room) => room.roomId === roomId) ?? null))
  return showConfirmDialog('enter_room_by_link', {
    title: tr(roomId > 0 ? '要进入这个派对房吗？' : '要去派对房看看吗？'),
    message: (
      <>
        {roomId > 0 && <Destination roomId={roomId} known={known} />}
        {tr(startsGame(operation) ? '房间里的人会看到你。开始玩时你可能会上麦，大家就能听到你' : '房间里的人会看到你')}
      </>
    ),
    confirmText: tr('进入'),
  })
}

/** Its place is kept until the title has come. A closed room has only its number. */
function Destination({ roomId, known }: { roomId: number; known: ReadonlySignal<PartyModel | null> }) {
  const { cover, title } = known.value ?? {}
  return (
    <span class="mb-12 flex h-56 items-center gap-12 text-start text-white">
      <AppImage class="size-56 shrink-0 rounded-12" source={cover} width={56} height={56} />
      <span class="min-w-0 flex-1">
        <span dir="auto" class="line-clamp-2 font-semibold wrap-anywhere">
          {title ?? `ID ${roomId}`}
        </span>
      </span>
    </span>
  )
}
