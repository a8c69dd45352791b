/*
 * Draws one stored value as a card with its key, a coloured type label and either a preview or an
 * editor. The editor shows when the shared `editingKey` equals this entry's name, so starting an
 * edit on one entry closes the editor of another. The preview passes through `masked` and
 * `shorten`, whereas the editor works on the full text in `editText`.
 */
import { tr } from '../../core/translations'
import { masked } from '../../models/fieldTypes'
import type { Stored } from '../../platform/KeyValueBox'
import { AppButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import type { StorageBrowserController } from './StorageBrowserController'
import { storageTypeName, storageValueText } from './storageValue'

/** One value that is stored on this device, to read, edit or delete. */
export function StorageEntry({ storage, name, value }: Props) {
  const type = storageTypeName(value)
  const query = storage.searchQuery.value
  return (
    <li class="rounded-16 bg-white/5 px-14 pt-12 pb-8">
      <header class="flex items-start gap-8">
        <h2 class="min-w-0 flex-1 text-14 font-semibold break-all select-text">
          <Highlighted text={name} query={query} />
        </h2>
        <span class="rounded-4 px-6 text-11 leading-18" style={{ background: TYPE_COLORS[type] ?? '#3f51b5' }}>
          {type}
        </span>
      </header>
      {storage.editingKey.value === name ? (
        <ValueEditor storage={storage} />
      ) : (
        <>
          <p class="mt-8 rounded-8 border border-white/10 bg-black/20 px-10 py-8 font-mono text-12 break-all text-white/80 select-text">
            <Highlighted text={shorten(storageValueText(masked(value) as Stored))} query={query} />
          </p>
          <div class="flex justify-end gap-20 text-13">
            <AppButton class="h-36 text-accent" onTap={() => storage.startEdit(name)}>
              {tr('编辑')}
            </AppButton>
            <AppButton class="h-36 text-danger" onTap={() => confirmDelete(storage, name)}>
              {tr('删除')}
            </AppButton>
          </div>
        </>
      )}
    </li>
  )
}

const SHOWN_CHARACTERS = 100
/**
 * The keys are the names that `storageTypeName` returns, so a renamed type must be changed here
 * too. A name without an entry gets the fallback colour given at the label.
 */
const TYPE_COLORS: Readonly<Record<string, string>> = {
  null: '#9e9e9e',
  String: '#2196f3',
  bool: '#ff9800',
  int: '#4caf50',
  double: '#4caf50',
  List: '#9c27b0',
  Map: '#009688',
}

interface Props {
  storage: StorageBrowserController
  name: string
  value: Stored
}

/**
 * Neither key nor value is passed in, as `startEdit` has put both into the controller.
 */
const ValueEditor = ({ storage }: { storage: StorageBrowserController }) => (
  <>
    <textarea
      class="mt-8 w-full resize-none rounded-8 border border-accent/60 bg-black/20 px-10 py-8 font-mono text-12 outline-none"
      rows={3}
      aria-label={tr('编辑值')}
      value={storage.editText.value}
      onInput={(event) => {
        // Each input goes straight to the controller, where `saveEdit` picks it up. Cancelling
        // only resets the key; the text left behind is overwritten by the next `startEdit`.
        storage.editText.value = event.currentTarget.value
      }}
    />
    <div class="flex justify-end gap-20 text-13">
      <AppButton class="h-36 text-accent" onTap={storage.saveEdit}>
        {tr('保存')}
      </AppButton>
      <AppButton class="h-36 text-white/60" onTap={storage.cancelEdit}>
        {tr('取消')}
      </AppButton>
    </div>
  </>
)

/**
 * A text of 100 characters stays whole; one of 101 is cut to the first 100 with '...' after them.
 */
const shorten = (text: string) => (text.length > SHOWN_CHARACTERS ? `${text.slice(0, SHOWN_CHARACTERS)}...` : text)

/** Marks what was searched. */
function Highlighted({ text, query }: { text: string; query: string }) {
  // An empty pattern would match between all characters and split the text into single ones.
  if (!query) return <>{text}</>
  // Special characters are escaped, so the dot in 'a.b' matches only a dot. The capturing group
  // makes `split` keep the matches at the odd places: 'user_token' searched for 'token' gives
  // 'user_', 'token' and ''.
  const parts = text.split(new RegExp(`(${query.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')})`, 'gi'))
  // Every second part is what was found.
  return (
    <>{parts.map((part, at) => (at % 2 ? <mark class="bg-[#ffeb3b4d] font-bold text-white">{part}</mark> : part))}</>
  )
}

/**
 * The key goes into the message through a function, because a plain replacement string would
 * expand sequences such as `$&` that a key may contain.
 */
const confirmDelete = (storage: StorageBrowserController, key: string) =>
  showConfirmDialog('confirm_delete_storage_key', {
    title: tr('确认删除'),
    message: tr('确定要删除键 "#" 吗？此操作不可撤销。').replace('#', () => key),
    confirmColor: 'var(--color-danger)',
    onConfirm: () => storage.deleteKey(key),
  })
