import { Controller } from '../core/Controller'
import { noteBegun } from '../core/layers'
import { computed, reactive } from '../core/reactive'
import { deletePickerTempFiles } from './pickerFiles'
import { type ImagePickOptions, type PickedMedia, pickImageFiles } from './pickImages'

const MAX_COUNT = 9

/** The pictures and videos that a person adds to a post or to feedback. Their temporary files are deleted with this. */
export class Attachments<T extends PickedMedia = PickedMedia> extends Controller {
  readonly items = reactive<readonly T[]>([])
  private readonly added = computed(() => (this.items.value.length > 0 ? this.items.value : null))
  /** Null: no more can be added. */
  readonly add = computed(() => (this.items.value.length < MAX_COUNT ? this.pick : null))

  constructor(private choose: (maxCount: number) => Promise<readonly T[] | null>) {
    super()
  }

  private pick = async () => {
    noteBegun(this.added)
    const picked = (await this.choose(MAX_COUNT - this.items.peek().length)) ?? []
    this.deleteLater(picked.map((item) => item.thumbnail))
    this.items.value = [...this.items.peek(), ...picked].slice(0, MAX_COUNT)
  }

  remove = (item: T) => {
    this.items.value = this.items.peek().filter((other) => other !== item)
  }

  /** The paths of the files at full size, without those that have been deleted from the gallery meanwhile. */
  files = async () => {
    const files = await Promise.all(this.items.peek().map((item) => item.file()))
    this.deleteLater(files)
    return files.filter((path) => path !== null)
  }

  private deleteLater(paths: readonly (string | null)[]) {
    this.own(() => void deletePickerTempFiles(paths.filter((path) => path !== null)))
  }
}

/** For `new Attachments(…)`: lets the person choose pictures, and scales them down at once. */
export const chooseImages = (limits: Omit<ImagePickOptions, 'maxCount'>) => async (maxCount: number) => {
  const picked = await pickImageFiles({ ...limits, maxCount })
  return picked?.map(({ value, size }) => ({ thumbnail: value, file: async () => value, size })) ?? null
}
