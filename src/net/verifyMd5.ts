import { logError } from '../core/log'
import { find } from '../core/services'
import { fileMd5 } from './fileMd5'

/** Whether a downloaded file has the expected MD5. If not, it is deleted. */
export async function verifyMd5(path: string, expected: string): Promise<boolean> {
  try {
    const file = await find('Files').read(path)
    if (!file) return false
    if ((await fileMd5(file.content)) === expected.toLowerCase()) return true
    await find('Files').delete(path)
  } catch (error) {
    logError(`Error verifying file MD5: ${error}`, 'DownloadManager')
  }
  return false
}
