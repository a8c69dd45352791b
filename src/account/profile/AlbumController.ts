/*
 * Keeps a working copy of the own album and sends it to the server as one list. Adding, moving and
 * removing go through change, which also marks the album as changed; a crop swaps the address of
 * one photo and sets the mark itself. Saving uploads the photos that are still files, puts their
 * new addresses in place of the paths and sends the whole order. The mark decides whether a reload
 * may replace the list, whether save is offered and whether leaving needs a question.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { cropImage } from '../../media/crop/cropImage'
import { deletePickerTempFiles } from '../../media/pickerFiles'
import { pickImageFiles } from '../../media/pickImages'
import { UserPhotoModel } from '../../models/user'
import { closeWhenDone } from '../../net/closeWhenDone'
import { downloadImageToFile } from '../../net/downloadImageToFile'
import { loadable } from '../../net/loadable'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { moveItem } from '../../ui/reorder/moveItem'
import { runAction } from '../../ui/runAction'
import { Submission } from '../../ui/Submission'
import { showToast } from '../../ui/toast'
import { ALBUM_SIZE, fetchUserAlbum, updateAlbum } from './profileApi'

const isOnDevice = (url: string) => url.startsWith('/')

/** The own album. Whatever is done to it stays on this device until it is saved. */
export class AlbumController extends Controller {
  private readonly isChanged = reactive(false)
  /** The album as the server has it. Nothing is done to it before. */
  readonly saved = this.own(
    loadable(() => fetchUserAlbum(), {
      onKnown: (photos) => {
        // The whole album is saved: what another phone has added since would be thrown away.
        if (!this.isChanged.peek()) this.photos.value = photos
      },
    }),
  )
  /** The `url` of a photo that is not saved yet is the path of its file. */
  readonly photos = reactive<readonly UserPhotoModel[]>([])
  private readonly saving = this.own(new Submission())
  /** Null: the album is full, or not known. */
  readonly add = computed(() => (this.saved.value && this.photos.value.length < ALBUM_SIZE ? this.pick : null))
  /** Null: there is nothing to save. */
  readonly save = computed(() => (this.isChanged.value && !this.saving.isSending ? this.upload : null))

  constructor(private page: Layer) {
    super()
    page.onBack = this.leave
    // False without changes, otherwise the current list. Each edit makes a new array, so going on
    // after a save shows as a new value.
    page.begun.add(computed(() => this.isChanged.value && this.photos.value))
    void this.saved.load()
  }

  preview = (photo: UserPhotoModel) => {
    const photos = this.photos.peek()
    const images = photos.map(({ url }) => url)
    const opening = { images, heroTags: images, initialIndex: photos.indexOf(photo) } satisfies ImagePreviewArguments
    void navigateTo('/imagesPreview', { arguments: opening })
  }

  move = (from: number, to: number) => this.change(moveItem(this.photos.peek(), from, to))

  remove = async (photo: UserPhotoModel) => {
    const isSure = await this.ask(tr('确定要删除这张照片吗？'), tr('删除'))
    // Compared by address and not by object, because a reload may have brought new objects while
    // the question was open.
    if (isSure) this.change(this.photos.peek().filter(({ url }) => url !== photo.url))
  }

  crop = async (photo: UserPhotoModel) => {
    // The download already puts the file into the list in place of the address. From here on the
    // photo has to be looked up as whole, since the old address is no longer there.
    const whole = isOnDevice(photo.url) ? photo : await this.download(photo)
    const path = whole && (await cropImage(whole.url))
    if (!path) return
    this.replace(whole, path)
    // Set only after a finished crop: a download alone changes nothing that others would see.
    this.isChanged.value = true
  }

  private pick = async () => {
    // With seven of nine photos there, two may still be picked.
    const free = ALBUM_SIZE - this.photos.peek().length
    const picked = await pickImageFiles({ maxCount: free, maxPixelSize: 720, imageQuality: 70 })
    if (!picked) return
    for (const { value } of picked) this.deleteLater(value)
    this.change([...this.photos.peek(), ...picked.map(({ value }) => UserPhotoModel.of({ url: value }))])
  }

  /** Brings a saved photo onto this device, where it can be cropped. */
  private async download(photo: UserPhotoModel) {
    const answer = await runAction(this, () => downloadImageToFile(photo.url))
    // A failed download gives nothing, which ends the crop before the cropper opens.
    return answer?.data && this.replace(photo, answer.data)
  }

  private replace(photo: UserPhotoModel, path: string) {
    this.deleteLater(path)
    // Only the address changes; the photo keeps its id and its place in the list.
    const next = photo.with({ url: path })
    this.photos.value = this.photos.peek().map((other) => (other.url === photo.url ? next : other))
    return next
  }

  private change(photos: readonly UserPhotoModel[]) {
    this.photos.value = photos
    this.isChanged.value = true
  }

  private upload = async () => {
    // Taken once at the start, so an edit during the upload does not mix into what is being sent.
    const urls = this.photos.peek().map(({ url }) => url)
    const files = urls.filter(isOnDevice)
    const answer = await this.saving.send(files, (addresses, signal) => {
      // Addresses come in the order of files. For a saved photo followed by /a and /b, /b has
      // index 1 and gets the second address; the saved one has index -1, finds nothing and keeps
      // its own.
      const saved = urls.map((url) => addresses[files.indexOf(url)] ?? url)
      return closeWhenDone(this.page, updateAlbum(saved, signal))
    })
    // Without an answer the page stays open with all its edits, and saving can be tried again.
    if (!answer) return
    this.page.close()
    showToast(tr('保存成功'))
  }

  private leave = async () => {
    // While a save is running, "back" only stops it. It takes another "back" to leave.
    if (this.saving.cancel()) return
    if (!this.isChanged.peek() || (await this.ask(tr('还没有保存编辑，确定直接退出吗？'), tr('退出'))))
      this.page.close()
  }

  private ask = (title: string, confirmText: string) =>
    showConfirmDialog('setting_mine_photos_page_pop_alert', { title, confirmText })

  private deleteLater(path: string) {
    // Runs when the controller is disposed. Until then the files are needed for the list, the
    // cropper and a repeated save.
    this.own(() => void deletePickerTempFiles([path]))
  }
}
