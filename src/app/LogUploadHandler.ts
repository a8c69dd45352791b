/*
 * Answers the server's request for logs: it picks the log files changed since the last upload,
 * sends them one by one and reports their addresses. `LocalStore` carries the state from one run
 * to the next: the time of the last upload, how many names the day has used, and details of the
 * last run. Nothing is stored when no file gets through, so the next request tries the same files
 * again.
 */
import { formatEpochMillis } from '../core/formatEpochMillis'
import { LocalStore } from '../core/LocalStore'
import { logError, logInfo } from '../core/log'
import { find } from '../core/services'
import type { ImMessageListener } from '../im/ImMessageHub'
import { AppRequest } from '../net/AppRequest'
import { type FileLogger, logFileExtension } from '../platform/fileLogger'
import { deviceNow } from '../platform/serverClock'

const COMMAND = 'take_persistent_log'
const TAG = 'log_upload'

async function reportLogUrls(urls: readonly string[]) {
  logInfo(`上报日志URL到管理后台: ${urls.length}个文件`, TAG)
  const answer = await AppRequest.post('/api/v1/common/upload_log', { data: { log_urls: urls } })
  if (answer.isSuccess) logInfo('日志URL上报成功', TAG)
  else logError(`日志URL上报失败: ${answer.errorMessage}`, TAG)
}

/** When the server asks for logs, uploads the log files that have changed since it last asked. */
export class LogUploadHandler implements ImMessageListener {
  readonly cmds = [COMMAND]

  constructor(
    private directory: string,
    private logger: FileLogger,
  ) {}

  /**
   * The upload is not awaited. `uploadLogs` catches and logs its own failures, so the promise
   * dropped here does not reject.
   */
  onNewMessage(_message: unknown, _payload: unknown, cmd: string | null) {
    if (cmd === COMMAND) void this.uploadLogs()
  }

  async uploadLogs() {
    logInfo('收到日志上传命令', TAG)
    try {
      const { userId } = find('UserStore')
      if (!userId) return logError('用户未登录，无法上传日志', TAG)
      // Lines that are still in memory must reach the file before it is picked and read, or the
      // latest ones would be missing.
      await this.logger.flush()
      // Taken before the files are listed and sent. Lines written during the upload give the
      // current log a later `modifiedAt`, so the next request picks it again.
      const timestamp = deviceNow()
      const stored = LocalStore.get('log_last_upload_time')
      // A time in the future was written while the clock was wrong.
      const last = stored && stored <= timestamp ? stored : null
      // The guard makes a first run log `null`; without it, null would become the date at epoch 0.
      logInfo(`上次上传时间: ${last && new Date(last).toISOString()}`, TAG)
      const paths = await this.collectLogFiles(last ?? 0)
      if (paths.length === 0) return logInfo(`没有需要上传的日志文件: ${this.directory}`, TAG)
      logInfo(`找到${paths.length}个日志文件需要上传`, TAG)

      const date = formatEpochMillis(timestamp, 'yyyyMMdd')
      // Goes on with the numbers of the day: a stored 4 makes the next names end in 5 and 6. Each
      // date has its own entry, so a new day starts at 1.
      let number = LocalStore.get('log_upload_count_', { suffix: date }) ?? 0
      const urls: string[] = []
      for (const [at, source] of paths.entries()) {
        const place = `(${at + 1}/${paths.length})`
        logInfo(`正在上传 ${place}: ${source}`, TAG)
        const task = find('UploadManager').enqueue({ source, name: `logs/${userId}/${date}-${++number}` })
        // Each upload ends before the next is queued, so `urls` keeps the order of the files. One
        // without an address counts as failed, and the loop goes on.
        const { data: address } = await task.result
        if (address) urls.push(address)
        if (address) logInfo(`上传成功 ${place}: ${address}`, TAG)
        else logError(`上传失败 ${place}`, TAG)
      }
      if (urls.length === 0) return logError('所有日志文件上传失败', TAG)
      LocalStore.put('log_last_upload_time', timestamp)
      // Failed uploads count as well: no two files of a day may get the same name.
      LocalStore.put('log_upload_count_', number, { suffix: date })
      LocalStore.put('log_last_upload_info', { timestamp, fileCount: urls.length, date, urls })
      await reportLogUrls(urls)
      logInfo(`日志上传完成: 成功 ${urls.length}，失败 ${paths.length - urls.length}`, TAG)
    } catch (error) {
      logError(`处理日志上传命令失败: ${error}`, TAG)
    }
  }

  /** Those changed after `since`, oldest first. */
  private async collectLogFiles(since: number): Promise<string[]> {
    const found = []
    for (const path of await find('Files').list(this.directory)) {
      // A file for which `read` yields nothing counts as changed at 0. The comparison is strict,
      // so it is left out even on a first run, where `since` is 0.
      const modifiedAt = (await find('Files').read(path))?.modifiedAt ?? 0
      if (path.endsWith(logFileExtension) && modifiedAt > since) found.push({ path, modifiedAt })
    }
    // The numbers are given out in this order, so the file with the oldest change gets the lowest
    // one.
    return found.sort((one, other) => one.modifiedAt - other.modifiedAt).map(({ path }) => path)
  }
}
