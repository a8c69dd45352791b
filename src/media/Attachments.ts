import { Controller } from '../core/Controller'
import { computed, reactive } from '../core/reactive'
import { deletePickerTempFiles } from './pickerFiles'
import { type ImagePickOptions, type PickedMedia, pickImageFiles } from './pickImages'

const MOST = 9

/** What the person adds to a letter or a post. What the picker wrote for it is deleted with this. */
export class Attachments<T extends PickedMedia = PickedMedia> extends Controller {
  readonly items = reactive<readonly T[]>([])
  /** Null: there is no room for more. */
  readonly add = computed(() => (this.items.value.length < MOST ? this.pick : null))

  constructor(private choose: (most: number) => Promise<readonly T[] | null>) {
    super()
  }

  private pick = async () => {
    const picked = (await this.choose(MOST - this.items.peek().length)) ?? []
    this.deleteLater(picked.map((item) => item.thumbnail))
    this.items.value = [...this.items.peek(), ...picked].slice(0, MOST)
  }

  remove = (item: T) => {
    this.items.value = this.items.peek().filter((other) => other !== item)
  }

  /** The paths of the whole files. What has gone from the gallery meanwhile is left out. */
  files = async () => {
    const files = await Promise.all(this.items.peek().map((item) => item.file()))
    this.deleteLater(files)
    return files.filter((path) => path !== null)
  }

  private deleteLater(paths: readonly (string | null)[]) {
    this.own(() => void deletePickerTempFiles(paths.filter((path) => path !== null)))
  }
}

/** Lets the person choose pictures, as many as there is room for. They are made smaller at once. */
export const chooseImages = (limits: Omit<ImagePickOptions, 'maxCount'>) => async (maxCount: number) => {
  const picked = await pickImageFiles({ ...limits, maxCount })
  return picked?.map(({ value, size }) => ({ thumbnail: value, file: async () => value, size })) ?? null
}
