import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { deletePickerTempFiles } from '../../media/pickerFiles'
import type { PickedMedia } from '../../media/pickImages'

const MOST = 9

/** The pictures that go with a letter. What the picker wrote for them is deleted with this. */
export class Evidence extends Controller {
  readonly items = reactive<readonly PickedMedia[]>([])
  /** Null: there is no room for more. */
  readonly add = computed(() => (this.items.value.length < MOST ? this.pick : null))

  constructor(private choose: (most: number) => Promise<readonly PickedMedia[] | null>) {
    super()
  }

  private pick = async () => {
    const picked = (await this.choose(MOST - this.items.peek().length)) ?? []
    this.deleteLater(picked.map((item) => item.thumbnail))
    this.items.value = [...this.items.peek(), ...picked].slice(0, MOST)
  }

  remove = (item: PickedMedia) => {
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
