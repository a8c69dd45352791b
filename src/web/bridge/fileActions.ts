/*
 * Carries out what a page asks with files, each request wrapped by `actionWithAnswer` so that the
 * result goes back under the request's id. A path from the page counts only if `page.fileAt` knows
 * it: picking images grants their paths to the page, and a later upload or save can then name
 * them. Bytes may also come as base64 within the request itself. Expected failures are returned as
 * answers built by `failure` or thrown as `Refusal`, and other errors reach the page through each
 * action's `whenFailed`.
 */
import { find } from '../../core/services'
import { imageExtensionFromBytes } from '../../media/imageHeader'
import { pickImageFiles } from '../../media/pickImages'
import { type FieldType, int, maybe, text, withDefault } from '../../models/Model'
import type { ApiResponse } from '../../net/ApiResponse'
import { type UploadOptions, uploadImageFile, uploadSoundFile, uploadVideoFile } from '../../net/uploads'
import { saveToGallery } from '../../platform/gallery'
import { deviceNow } from '../../platform/serverClock'
import { type Actions, actionWithAnswer, Refusal } from './action'

// Lets a page upload files, pick pictures, and save them to the phone.

const UPLOAD_SCENES = [
  'avatar',
  'dynamic',
  'albumImage',
  'soundCard',
  'familyAvatar',
  'report',
  'log',
  'feedback',
  'roomCover',
  'userHelloSound',
  'userSoundCard',
]

/**
 * Lets the scene through unread, since a page may send a name or a number; `parseUploadScene`
 * sorts that out.
 */
const asIs: FieldType<unknown> = { none: null, read: (json) => json }

/** Reads what an upload is for: the name of a scene, or its number, from 1. */
function parseUploadScene(scene: unknown): string | null {
  // Case does not matter: 'roomcover' finds 'roomCover', and the spelling of the list is what goes
  // on.
  const named = typeof scene === 'string' && UPLOAD_SCENES.find((name) => name.toLowerCase() === scene.toLowerCase())
  const isNumber = typeof scene === 'number' || (typeof scene === 'string' && /^\s*[+-]?\d+\s*$/.test(scene))
  // The number '9' reads index 8, 'roomCover'. With eleven scenes, 12 and 0 fall outside the list
  // and give null, as does a fraction.
  return named || (isNumber && UPLOAD_SCENES[Number(scene) - 1]) || null
}

/** Decodes base64, with or without the head of a data URL. */
function decode(base64: string, refusal: string): Uint8Array<ArrayBuffer> {
  try {
    // Without a comma `lastIndexOf` gives -1, so the slice starts at 0 and keeps the whole text.
    // 'aGk=' becomes the bytes 104 and 105.
    return Uint8Array.from(atob(base64.slice(base64.lastIndexOf(',') + 1)), (letter) => letter.charCodeAt(0))
  } catch {
    // `atob` throws on malformed text. As a `Refusal`, the given message reaches the page without
    // the 'Exception: ' that `messageOf` puts before other errors.
    throw new Refusal(refusal)
  }
}

const failure = (message: string, more = {}) => ({ success: false, message, ...more })

type Upload = (source: string | Uint8Array<ArrayBuffer>, watch: UploadOptions) => Promise<ApiResponse<string>>

/**
 * Keys are lower case because the file type is lowered before the lookup.
 */
const UPLOADS: Readonly<Record<string, Upload>> = {
  image: uploadImageFile,
  video: uploadVideoFile,
  audio: uploadSound,
  sound: uploadSound,
}

function uploadSound(source: string | Uint8Array, watch: UploadOptions) {
  // Sound can only be sent from a path that the page was given; decoded base64 ends here and is
  // answered as a failure.
  if (typeof source !== 'string') throw new Error('音频上传仅支持本地文件路径')
  return uploadSoundFile(source, watch)
}

const uploadActions: Actions = {
  uploadFile: actionWithAnswer({
    callback: 'onUploadActionResponse',
    fields: {
      requestId: text,
      filePath: text,
      fileBase64: text,
      fileType: withDefault(text, 'image'),
      sceneType: asIs,
    },
    async run(page, { requestId, filePath, fileBase64, fileType, sceneType }) {
      const scene = parseUploadScene(sceneType)
      if (!scene) return failure('无效的上传场景')
      const type = fileType.toLowerCase()
      // A path that was never granted gives null, and the base64 is tried instead. With a granted
      // path the base64 is not even decoded.
      const source = page.fileAt(filePath) ?? (fileBase64 && decode(fileBase64, '文件数据解析失败'))
      if (!source) return failure('缺少文件路径或数据')
      // Checks own keys only, so that a type such as 'constructor' does not find something
      // inherited.
      if (!Object.hasOwn(UPLOADS, type)) throw new Error(`暂不支持的文件类型: ${type}`)
      const { data, errorMessage } = await UPLOADS[type]!(source, {
        signal: page.signal,
        // A progress of 0.25 is told as a `progressPercent` of 25. These calls go out beside the
        // final answer and do not replace it.
        onProgress: (progress) =>
          page.call('onUploadProgress', requestId, { progress, progressPercent: progress * 100 }),
      })
      // The upload counts as successful only if it brought back a non-empty address.
      const answer = { success: !!data, url: data, sceneType: scene, fileType: type }
      return data ? answer : { ...answer, message: errorMessage || '上传失败' }
    },
    whenFailed: { log: '上传文件异常', answer: (error) => failure(messageOf(error)) },
  }),
}

/** Pages rely on this form of the message. */
const messageOf = (error: Error) => (error instanceof Refusal ? error.message : `Exception: ${error.message}`)

const pictureActions: Actions = {
  pickImages: actionWithAnswer({
    callback: 'onPickImagesResponse',
    fields: { maxCount: withDefault(int, 1), maxPixelSize: maybe(int), imageQuality: maybe(int) },
    async run(page, { maxCount, maxPixelSize, imageQuality }) {
      // Fields that the page left out are read as null, while the picker's options are given
      // undefined for them.
      const limits = { maxPixelSize: maxPixelSize ?? undefined, imageQuality: imageQuality ?? undefined }
      const picked = await pickImageFiles({ maxCount, ...limits })
      if (!picked) return failure('用户取消选择', NO_FILES)
      const filePaths = picked.map(({ value }) => value)
      // Must come before the answer: from then on the page may name these paths in `uploadFile`
      // and `saveImageToGallery`.
      page.grant(filePaths)
      return { success: true, filePaths, count: filePaths.length }
    },
    whenFailed: { log: '选择图片失败', answer: (error) => failure(`选择图片失败: ${error}`, NO_FILES) },
  }),

  saveImageToGallery: actionWithAnswer({
    callback: 'onSaveImageResponse',
    fields: { filePath: text, imageBase64: text, fileName: text },
    async run(page, { filePath, imageBase64, fileName }) {
      const path = page.fileAt(filePath)
      const content = path ? (await find('Files').read(path))?.content : null
      // If there is no granted file, or reading it yields no content, the base64 is the second
      // source.
      const picture = content ?? (imageBase64 && new Blob([decode(imageBase64, '图片数据解析失败')]))
      if (!picture) return failure(path ? '保存失败' : '缺少保存资源')
      // Only the first 16 bytes are read, to tell the image's type from its content and not from
      // what the page says.
      const start = new Uint8Array(await picture.slice(0, 16).arrayBuffer())
      saveToGallery(picture, (fileName || `lumiq_${deviceNow()}`) + imageExtensionFromBytes(start))
      return { success: true, message: '保存成功', filePath: null }
    },
    whenFailed: {
      log: '保存图片失败',
      // The page sees the text of a `Refusal` only; for other errors it gets a fixed sentence, and
      // the details stay in the log.
      answer: (error) => failure(error instanceof Refusal ? error.message : '保存图片到相册失败'),
    },
  }),
}

/**
 * Gives a failed or cancelled pick the same fields as a successful one, so that a page can read
 * `count` either way.
 */
const NO_FILES = { filePaths: [], count: 0 }

export const fileActions: Actions = { ...uploadActions, ...pictureActions }
