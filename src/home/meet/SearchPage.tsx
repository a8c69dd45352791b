/*
 * Draws the search page: a bar with the field on top, and below it the state of the last lookup.
 * The bar writes into `search.text`, and Enter or the search button starts `searchByPublicId`,
 * which reads that text itself. `Results` follows `search.found` and hands a tapped row back to
 * the controller, which closes this page and opens the person or the room.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { SearchController } from './SearchController'

export default screen(
  (page: Layer) => new SearchController(page),
  (search) => (
    <div class="flex h-full flex-col">
      <SearchBar search={search} />
      <div class="scroll-area flex min-h-0 flex-1 flex-col px-20 pt-8">
        <Results search={search} />
      </div>
    </div>
  ),
)

// It has a button to search: the number keyboards of some phones have none.
const SearchBar = ({ search }: { search: SearchController }) => (
  <header class="flex shrink-0 items-center gap-12 px-20 pt-[max(20px,env(safe-area-inset-top))] pb-14">
    <div class="flex h-40 min-w-0 flex-1 items-center gap-8 rounded-20 bg-[#2a2a3a] px-12">
      <AppImage source="assets/icons/search.png" width={20} height={20} color="#ffffff99" />
      <TextField
        class="h-full flex-1 text-14 caret-accent placeholder:text-white/30"
        value={search.text}
        placeholder={tr('输入好友/派对房 ID')}
        inputMode="numeric"
        autoFocus
        onEnter={search.searchByPublicId}
      />
    </div>
    {search.text.value.trim() && (
      <AppButton class="h-40 text-14 font-semibold text-accent" onTap={search.searchByPublicId}>
        {tr('搜索')}
      </AppButton>
    )}
    <AppButton class="h-40 text-14 text-white/60" onTap={search.cancel}>
      {tr('取消')}
    </AppButton>
  </header>
)

/**
 * Nothing is drawn until the first lookup. While typing goes on, the last result stays, because
 * only a search changes `found`.
 */
function Results({ search }: { search: SearchController }) {
  const { value: found } = search.found
  if (found.at === 'idle') return null
  if (found.at === 'loading') return <StatusView kind="loading" />
  const { answer } = found
  // The comparison with `false` matters: a search with empty text leaves a null answer, whose
  // `isSuccess` reads as undefined, and that must fall through to the "not found" view below. A
  // tap on the failure searches again with the text that is in the field by then, which may differ
  // from the number that failed.
  if (answer?.isSuccess === false) {
    return <StatusView kind={failureKind(answer)} text={answer.errorMessage} onTap={search.searchByPublicId} />
  }
  // A null answer and an answer without data both become two nulls here, so one check covers them.
  // One number may match a person and a room at once, and then both rows are shown, the person
  // first.
  const { user = null, room = null } = answer?.data ?? {}
  if (!user && !room) return <StatusView kind="empty" text={tr('您搜索的ID不存在')} />
  return (
    <>
      {user && (
        <Row
          picture={user.avatar}
          kind={tr('用户')}
          look="bg-[#ff8bb3]/8 text-[#ff698f]"
          name={user.nickname}
          publicId={user.publicId}
          onTap={() => search.openUser(user)}
        />
      )}
      {room && (
        <Row
          picture={room.cover}
          kind={tr('派对房')}
          look="bg-[#ffea8b]/8 text-[#ffda35]"
          name={room.title}
          publicId={room.publicId}
          onTap={() => search.enterRoom(room)}
        />
      )}
    </>
  )
}

interface RowProps {
  picture: string | null
  kind: string
  look: string
  name: string
  publicId: string
  onTap: () => void
}

const Row = ({ picture, kind, look, name, publicId, onTap }: RowProps) => (
  <AppButton class="mb-32 w-full justify-start gap-12 text-start" onTap={onTap}>
    <span class="size-64 shrink-0 overflow-hidden rounded-12 bg-white/8">
      <AppImage source={picture} width={64} height={64} />
    </span>
    <span class="flex min-w-0 flex-col items-start gap-4">
      <span class={`rounded-8 px-6 text-10 leading-16 font-semibold ${look}`}>{kind}</span>
      <span dir="auto" class="max-w-full truncate text-14 font-semibold">
        {name}
      </span>
      <span class="font-number text-11 font-semibold text-white/60">ID {publicId}</span>
    </span>
  </AppButton>
)
