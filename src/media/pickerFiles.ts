import { logDebug, logError } from '../core/log'
import { find } from '../core/services'
import { directories } from '../platform/files'

/** Keeps a picked, taken or cropped picture where the uploader and `AppImage` find it. */
export async function writePickerFile(content: Blob, extension: string): Promise<string> {
  const name = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0'))
  const path = `${directories.temporary}/${name.join('')}${extension}`
  await find('Files').write(path, content)
  return path
}

/**
 * A page that closes deletes what it picked. Only that: a photo may still be on its way from the chat below.
 * Web addresses are passed over, as a list may hold both.
 */
export async function deletePickerTempFiles(paths: readonly string[]) {
  try {
    for (const path of paths.filter((one) => one.startsWith(`${directories.temporary}/`))) {
      await find('Files').delete(path)
      logDebug(`删除临时文件: ${path}`)
    }
  } catch (error) {
    logError(`清理临时文件时出错: ${error}`)
  }
}
