import { formatEpochMillis } from '../core/formatEpochMillis'
import { LocalStore } from '../core/LocalStore'
import { logError, logInfo } from '../core/log'
import { find } from '../core/services'
import type { ImMessageListener } from '../im/ImMessageHub'
import { int, list, Model, text } from '../models/Model'
import { AppRequest } from '../net/AppRequest'
import { type FileLogger, logFileExtension } from '../platform/fileLogger'

const COMMAND = 'take_persistent_log'
const TAG = 'log_upload'

class LogUploadInfo extends Model('LogUploadInfo', {
  timestamp: int,
  file_count: int,
  date: text,
  /** Names of one day never repeat, also after a failure. */
  last_number: int,
  urls: list(text),
}) {}

const reportLogUrls = (urls: readonly string[]) =>
  AppRequest.post('/api/v1/common/upload_log', { data: { log_urls: urls } })

/** Gives the server the log files that changed since it last asked. */
export class LogUploadHandler implements ImMessageListener {
  readonly cmds = [COMMAND]

  constructor(
    private directory: string,
    private logger: FileLogger,
  ) {}

  onNewMessage(_message: unknown, _payload: unknown, cmd: string | null) {
    if (cmd === COMMAND) void this.uploadLogs()
  }

  async uploadLogs() {
    logInfo('收到日志上传命令', TAG)
    try {
      const { userId } = find('UserStore')
      if (!userId) return logError('用户未登录，无法上传日志', TAG)
      await this.logger.flush()
      const last = readLastUpload()
      const timestamp = Date.now()
      const paths = await this.collectLogFiles(last.timestamp)
      if (paths.length === 0) return logInfo(`没有需要上传的日志文件: ${this.directory}`, TAG)
      logInfo(`找到${paths.length}个日志文件需要上传`, TAG)

      const date = formatEpochMillis(timestamp, 'yyyyMMdd')
      const urls: string[] = []
      let number = last.date === date ? last.lastNumber : 0
      for (const source of paths) {
        const task = find('UploadManager').enqueue({ source, name: `logs/${userId}/${date}-${++number}` })
        const { data: address, message } = await task.result
        if (!address) {
          logError(`上传失败: ${source}, 错误: ${message}`, TAG)
          continue
        }
        urls.push(address)
        logInfo(`上传成功: ${address}`, TAG)
      }
      if (urls.length === 0) return logError('所有日志文件上传失败', TAG)
      const info = LogUploadInfo.of({ timestamp, fileCount: urls.length, date, lastNumber: number, urls })
      LocalStore.put('log_last_upload_info', info.toJson())
      const report = await reportLogUrls(urls)
      if (!report.isSuccess) logError(`日志URL上报失败: ${report.errorMessage}`, TAG)
      logInfo(`日志上传完成: 成功 ${urls.length}，失败 ${paths.length - urls.length}`, TAG)
    } catch (error) {
      logError(`处理日志上传命令失败: ${error}`, TAG)
    }
  }

  /** Those changed after `since`, oldest first. */
  private async collectLogFiles(since: number): Promise<string[]> {
    const found = []
    for (const path of await find('Files').list(this.directory)) {
      const modifiedAt = (await find('Files').read(path))?.modifiedAt ?? 0
      if (path.endsWith(logFileExtension) && modifiedAt > since) found.push({ path, modifiedAt })
    }
    return found.sort((one, other) => one.modifiedAt - other.modifiedAt).map(({ path }) => path)
  }
}

function readLastUpload(): LogUploadInfo {
  try {
    return LogUploadInfo.fromJson(LocalStore.get('log_last_upload_info') ?? {})
  } catch (error) {
    logError(`获取上次上传时间失败: ${error}`, TAG)
    return LogUploadInfo.of({})
  }
}
