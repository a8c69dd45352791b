/*
 * Draws one upload as a row with its picture, number, state, progress bar and cancel button. The
 * row keeps no state: it reads the reactives of the task and `url`, and so follows the upload as
 * it moves on.
 */
import { type AppText, tr } from '../../core/translations'
import type { UploadTaskStatus } from '../../net/UploadTask'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { Upload } from './MediaToolsController'

/**
 * Typed over the whole status union, so the type checker asks for a word when a status is added.
 */
const STATUS_WORDS: Record<UploadTaskStatus, AppText> = {
  pending: '排队中',
  uploading: '上传中',
  completed: '已上传',
  failed: '上传失败',
  cancelled: '已取消',
}

/**
 * Progress is a fraction: 0.25 gives a bar of 25%. Once the task has ended, the cancel label turns
 * invisible instead of being removed, so the row keeps its layout.
 */
export function UploadRow({ upload: { number, task, url } }: { upload: Upload }) {
  const status = task.status.value
  return (
    <li class="flex h-56 items-center gap-12 border-b border-white/5 text-13 last:border-0">
      <span class="size-40 shrink-0 overflow-hidden rounded-8 bg-white/10">
        <AppImage source={url.value} width={40} height={40} />
      </span>
      <div class="min-w-0 flex-1">
        <p class="flex justify-between">
          <span class="font-number text-muted">#{number}</span>
          <span class={status === 'failed' ? 'text-danger' : ''}>{tr(STATUS_WORDS[status])}</span>
        </p>
        <span class="mt-4 block h-4 overflow-hidden rounded-2 bg-white/10">
          <span class="block h-full bg-accent" style={{ width: `${task.progress.value * 100}%` }} />
        </span>
      </div>
      <AppButton class="h-40 text-accent" onTap={task.hasEnded ? null : task.cancel}>
        <span class={task.hasEnded ? 'invisible' : ''}>{tr('取消')}</span>
      </AppButton>
    </li>
  )
}
