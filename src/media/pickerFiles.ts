import { logDebug, logError } from '../core/log'
import { find } from '../core/services'
import { directories } from '../platform/files'

/** Writes a picked, taken or cropped picture to a temporary file, and gives its path for uploads and `AppImage`. */
export async function writePickerFile(content: Blob, extension: string): Promise<string> {
  const name = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0'))
  const path = `${directories.temporary}/${name.join('')}${extension}`
  await find('Files').write(path, content)
  return path
}

/**
 * For a page that closes: deletes the temporary files that it has picked, and no others, since the chat below may still
 * be sending one. Web addresses in the list are ignored.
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
