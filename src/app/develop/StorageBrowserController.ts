/*
 * Mirrors a key-value box in `entries`, derives the searched part from it, and passes edits,
 * additions and deletions on to the box. A change goes to the box first, and `read` then rebuilds
 * the whole map, so the list shows what the box really holds. The edit in progress is `editingKey`
 * with `editText`, so one key at a time is edited.
 */
import { Controller } from '../../core/Controller'
import { rawStorage } from '../../core/LocalStore'
import { computed, reactive } from '../../core/reactive'
import { tr, trCount } from '../../core/translations'
import type { Stored } from '../../platform/KeyValueBox'
import { showToast } from '../../ui/toast'
import { parseEditedValue, parseStorageValue, storageValueText } from './storageValue'

/** Shows and edits everything that the app has stored on this device. */
export class StorageBrowserController extends Controller {
  readonly entries = reactive<ReadonlyMap<string, Stored>>(new Map())
  readonly searchQuery = reactive('')
  /** The entries whose key or value holds what is searched. */
  readonly filtered = computed(() => {
    // A blank query becomes '', which every text includes, so nothing is filtered out.
    const query = this.searchQuery.value.trim().toLowerCase()
    return [...this.entries.value].filter(([key, value]) =>
      [key, storageValueText(value)].some((text) => text.toLowerCase().includes(query)),
    )
  })
  readonly editingKey = reactive<string | null>(null)
  readonly editText = reactive('')

  /**
   * Tests hand in a box of their own; without one the controller works on `rawStorage()`.
   */
  constructor(private box = rawStorage()) {
    super()
    this.load()
  }

  load = () => {
    this.read()
    showToast(trCount('已加载 # 个存储项', this.entries.peek().size))
  }

  clearSearch = () => {
    this.searchQuery.value = ''
  }

  startEdit = (key: string) => {
    this.editingKey.value = key
    // This is the full text of the value, not the masked and shortened one that the entry shows.
    this.editText.value = storageValueText(this.entries.peek().get(key))
  }

  cancelEdit = () => {
    this.editingKey.value = null
  }

  saveEdit = () => {
    const key = this.editingKey.peek()
    if (key === null) return
    // The old value decides how the text is read: JSON typed over an object stays an object, while
    // 12 typed over a text becomes a number.
    const before = this.entries.peek().get(key)
    const text = this.editText.peek()
    // Unchanged text is not written back: that could turn a stored object, such as the login, into a text.
    if (text !== storageValueText(before)) this.write(key, parseEditedValue(text, before))
    this.editingKey.value = null
    showToast(`${tr('已保存')}: ${key}`)
  }

  deleteKey = (key: string) => {
    this.box.delete(key)
    this.read()
    showToast(`${tr('已删除')}: ${key}`)
  }

  clearAll = () => {
    this.box.clear()
    this.read()
    showToast(tr('已清空所有数据'))
  }

  addKey = (keyText: string, valueText: string) => {
    const key = keyText.trim()
    if (!key) return showToast(tr('键名不能为空'))
    // A value that is left empty is stored as null.
    this.write(key, parseStorageValue(valueText))
    showToast(`${tr('已添加')}: ${key}`)
  }

  private write(key: string, value: Stored) {
    this.box.put(key, value)
    this.read()
  }

  private read() {
    this.entries.value = new Map(this.box.keys().map((key) => [key, this.box.get(key) ?? null]))
  }
}
