/*
 * Lists what is in local storage, with a search, a refresh and ways to add or clear. One
 * controller is made for the screen and passed down to the parts as `storage`. Typing changes
 * `searchQuery`, `filtered` is computed anew, and the list, the counts and the empty view follow
 * from it.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr, trCount } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { Page } from '../../ui/Page'
import { StatusView } from '../../ui/StatusView'
import { StorageBrowserController } from './StorageBrowserController'
import { StorageEntry } from './StorageEntry'
import { showAddDialog, showStorageMenu } from './storageDialogs'

/**
 * No box is passed, so the controller uses `rawStorage()`; its constructor has loaded the entries
 * by the time the page is drawn.
 */
export default screen(
  (_: Layer) => new StorageBrowserController(),
  (storage) => <StoragePage storage={storage} />,
)

/**
 * Rows are keyed by the storage key, which is unique in the map, so a row keeps its element when
 * its neighbours drop out of the search.
 */
const StoragePage = ({ storage }: { storage: StorageBrowserController }) => (
  <Page title={tr('本地存储管理')} actions={<Actions storage={storage} />}>
    <SearchHeader storage={storage} />
    {storage.filtered.value.length === 0 ? (
      <NothingFound storage={storage} />
    ) : (
      <ul class="flex flex-col gap-12 px-16 pt-12 pb-32">
        {storage.filtered.value.map(([key, value]) => (
          <StorageEntry key={key} storage={storage} name={key} value={value} />
        ))}
      </ul>
    )}
  </Page>
)

/**
 * The controller's methods are arrow functions and keep their `this`, so they can be handed over
 * as they are. Refreshing runs at once, while adding and clearing run from the dialogs after a
 * confirmation.
 */
const Actions = ({ storage }: { storage: StorageBrowserController }) => (
  <>
    <ImageButton source="assets/icons/refresh.png" label={tr('刷新')} onTap={storage.load} class="h-40 w-34" />
    <ImageButton
      source="assets/icons/add.png"
      label={tr('添加')}
      onTap={() => showAddDialog(storage.addKey)}
      class="h-40 w-34"
    />
    <ImageButton
      source="assets/icons/nav_more.png"
      label={tr('更多')}
      onTap={() => showStorageMenu(storage.clearAll)}
      class="h-40 w-34"
    />
  </>
)

function SearchHeader({ storage }: { storage: StorageBrowserController }) {
  // The text is compared untrimmed: a query of spaces counts as a search and can be cleared,
  // although `filtered` then holds all entries.
  const isSearching = storage.searchQuery.value !== ''
  // Without a search both numbers are equal, so only the total is shown.
  const [found, all] = [storage.filtered.value.length, storage.entries.value.size]
  return (
    <header class="sticky top-0 z-1 border-b border-white/10 bg-page px-16 pb-8">
      <div class="flex h-44 items-center gap-8 rounded-12 bg-white/5 pl-14">
        <TextField class="h-44 flex-1 text-14" placeholder={tr('搜索键名或值内容...')} value={storage.searchQuery} />
        {isSearching && (
          <ImageButton
            source="assets/icons/close_circular_translucent.png"
            label={tr('清空')}
            imageSize={18}
            onTap={storage.clearSearch}
          />
        )}
      </div>
      <p class="flex h-32 items-center justify-between text-12 text-muted">
        {isSearching
          ? tr('找到 # 项，共 $ 项').replace('#', String(found)).replace('$', String(all))
          : trCount('共 # 项', all)}
        {isSearching && <ClearSearch storage={storage} />}
      </p>
    </header>
  )
}

/**
 * Stands in the header and again in the empty view, where it is the way back to the full list.
 */
const ClearSearch = ({ storage }: { storage: StorageBrowserController }) => (
  <AppButton class="h-32 text-12 text-accent" onTap={storage.clearSearch}>
    {tr('清除搜索')}
  </AppButton>
)

/**
 * Without a query nothing is filtered out, so an empty list then means that no entries are loaded,
 * and reloading is offered. Under a search, dropping the query is offered instead.
 */
const NothingFound = ({ storage }: { storage: StorageBrowserController }) =>
  storage.searchQuery.value !== '' ? (
    <StatusView kind="empty" text={tr('未找到匹配的数据')} action={<ClearSearch storage={storage} />} />
  ) : (
    <StatusView
      kind="empty"
      text={tr('暂无存储数据')}
      action={
        <AppButton class="h-32 text-12 text-accent" onTap={storage.load}>
          {tr('重新加载')}
        </AppButton>
      }
    />
  )
