/*
 * Turns the address of a picture into the path of a local file, and whatever goes wrong on the way
 * into a failed `ApiResponse`: parsing the address, fetching and writing all happen inside one
 * `try`.
 */
import { logError, logInfo } from '../core/log'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { directories } from '../platform/files'
import { askHttp } from '../platform/http'
import { deviceNow } from '../platform/serverClock'
import { ApiResponse } from './ApiResponse'
import { mapRequestError } from './mapRequestError'

const TAG = 'AppRequest'
const LIMIT_MS = 60_000

/** Downloads a picture into a file, for the cropper. The login is not sent, since it may come from any host. */
export async function downloadImageToFile(address: string): Promise<ApiResponse<string>> {
  try {
    const path = `${directories.temporary}/img_${deviceNow()}${extensionOf(address)}`
    logInfo(`开始下载图片: ${address} 到 ${path}`, TAG)
    const { status, data } = await askHttp(address, { timeout: LIMIT_MS, read: (answer) => answer.blob() })
    // `askHttp` throws for a status such as 404, so this is for answers like 204, which count as
    // success but bring no picture.
    if (status !== 200) {
      logError(`图片下载失败: HTTP ${status}`, TAG)
      return new ApiResponse({ status: 'error', message: `${tr('下载失败：')}HTTP ${status}` })
    }
    await find('Files').write(path, data)
    logInfo(`图片下载成功: ${path}`, TAG)
    return ApiResponse.success(path)
  } catch (error) {
    logError(`图片下载异常: ${error}`, TAG)
    return mapRequestError(error)
  }
}

function extensionOf(address: string): string {
  // Only the pathname counts: "/photo.PNG?size=5.jpg" gives ".PNG", and "/photo" gives ".jpg".
  const name = new URL(address).pathname.split('/').at(-1)!
  return /\.[^.]+$/.exec(name)?.[0] ?? '.jpg'
}
