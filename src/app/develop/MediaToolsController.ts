/*
 * Sends pictures and generated test data through the upload queue and records a voice clip,
 * keeping the results in reactives for the page to draw. Whatever the source, a file goes through
 * `upload`, which enqueues a task and puts it at the head of `uploads`. The function registered
 * with `own` cancels the tasks in that list.
 */
import { Controller } from '../../core/Controller'
import { type Reactive, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { deletePickerTempFiles } from '../../media/pickerFiles'
import { pickImageFiles, pickSingleImage } from '../../media/pickImages'
import { Voice } from '../../media/Voice'
import type { UploadTask } from '../../net/UploadTask'
import { showToast } from '../../ui/toast'

const MAX_PICTURES = 9
const TEST_FILES = 6
const TEST_FILE_MB = 8

/** A file that is uploaded; `url` is its address once it has arrived. */
export interface Upload {
  number: number
  task: UploadTask
  url: Reactive<string | null>
}

/** Tries out pictures, voice recording and uploads, with the same calls as the features. */
export class MediaToolsController extends Controller {
  readonly uploads = reactive<readonly Upload[]>([])
  readonly recording = reactive<string | null>(null)
  readonly voice = this.own(
    new Voice({
      maxSeconds: 60,
      recorder: {
        // A failed recording only shows its message, so `recording` keeps the path of the clip
        // before it.
        onCompleted: ({ filePath, errorMessage }) => {
          if (errorMessage) showToast(errorMessage)
          else this.recording.value = filePath
        },
      },
    }),
  )

  constructor() {
    super()
    // The list is read when this runs, not when it is registered, so tasks added later are
    // cancelled too.
    this.own(() => {
      for (const { task } of this.uploads.peek()) task.cancel()
    })
  }

  pickPictures = async () => {
    const pictures = await pickImageFiles({ maxCount: MAX_PICTURES })
    for (const { value } of pictures ?? []) this.upload(value)
  }

  takePicture = async () => {
    const picture = await pickSingleImage('file', { showCamera: true })
    if (picture) this.upload(picture.value)
  }

  /** Big enough to watch the progress; the same each time, so that the object store keeps one copy. */
  uploadTestFiles = () => {
    for (let at = 1; at <= TEST_FILES; at++) {
      // 1 << 20 is 1,048,576 bytes. A file repeats this one array eight times, and filling it with
      // `at` makes the six files differ from each other.
      const megabyte = new Uint8Array(1 << 20).fill(at)
      this.upload(new Blob(Array(TEST_FILE_MB).fill(megabyte)))
    }
  }

  private upload(source: string | Blob) {
    const task = find('UploadManager').enqueue({ kind: 'image', source })
    const url = reactive<string | null>(null)
    // Only picked pictures come as a string. Their temporary file is deleted once the result is
    // there, not before; for test blobs `url` stays null.
    if (typeof source === 'string') {
      void task.result.then(({ data }) => {
        url.value = data
        void deletePickerTempFiles([source])
      })
    }
    const before = this.uploads.peek()
    // With two uploads in the list the new one gets number 3 and goes first. Nothing is taken out
    // of the list, so numbers stay unique and can serve as keys of the rows.
    this.uploads.value = [{ number: before.length + 1, task, url }, ...before]
  }

  startRecording = async () => {
    const refusal = await this.voice.record()
    if (refusal) showToast(refusal)
  }
}
