import { logError } from '../../core/log'
import { find } from '../../core/services'
import { fileMd5 } from '../../net/fileMd5'
import { verifyMd5 } from '../../net/verifyMd5'
import { loadFile } from '../../platform/http'

const TAG = 'DownloadManager'

export interface DownloadTask {
  url: string
  path: string
  md5: string
}

/** Downloads files and keeps them on this device. Each is checked by its MD5. */
export class DownloadManager {
  private running = new Map<string, Promise<Blob | null>>()

  /** The file, from this device or from the network; null if that fails. A second call waits for the first. */
  download(task: DownloadTask): Promise<Blob | null> {
    const running = this.running.get(task.path)
    if (running) return running
    const download = this.load(task).finally(() => this.running.delete(task.path))
    this.running.set(task.path, download)
    return download
  }

  /** Downloads one after the other. Returns how many are on this device now. */
  async downloadBatch(tasks: readonly DownloadTask[]): Promise<number> {
    let count = 0
    for (const task of tasks) if (await this.download(task)) count++
    return count
  }

  private async load({ url, path, md5 }: DownloadTask): Promise<Blob | null> {
    try {
      if (await verifyMd5(path, md5)) return (await find('Files').read(path))!.content
      const file = await loadFile(url, { priority: 'low' })
      if ((await fileMd5(file)) !== md5.toLowerCase()) throw new Error('the file is damaged')
      await keep(path, file)
      return file
    } catch (error) {
      logError(`Error downloading file: ${url} - ${error}`, TAG)
      return null
    }
  }
}

/** If the device is full, the file is downloaded again the next time. */
async function keep(path: string, file: Blob) {
  try {
    await find('Files').write(path, file)
  } catch (error) {
    logError(`Error keeping file: ${path} - ${error}`, TAG)
  }
}
