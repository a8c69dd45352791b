import type { ComponentChildren } from 'preact'
import { useEffect } from 'preact/hooks'
import { isReachable, retryOnceReachableFromView } from '../core/reachability'
import { tr } from '../core/translations'
import { AppImage } from './picture/AppImage'
import { Spinner } from './Spinner'

/** Stands in place of content that is loading, empty or failed, and says what to do. */
export function StatusView({ kind, text, action, onTap, imageSize = 130, compact }: Props) {
  const { image, text: words } = KINDS[kind]
  const isFailure = kind === 'error' || kind === 'noNet'
  useEffect(() => (isFailure && onTap ? retryOnceReachableFromView(onTap) : undefined), [isFailure, onTap])
  return (
    <div
      class={`status-view flex w-full flex-col items-center justify-center gap-8 text-center text-12 text-current/65 ${compact ? '' : 'min-h-[max(100%,15cqh+180px)] flex-1 pb-[15cqh]'}`}
      onClick={onTap}
      onKeyDown={onTap && ((event) => ['Enter', ' '].includes(event.key) && onTap())}
      role={onTap ? 'button' : undefined}
      tabIndex={onTap ? 0 : undefined}
    >
      {image ? <AppImage source={image} width={imageSize} height={imageSize} /> : <Spinner size={20} isLate />}
      <div class="whitespace-pre-line">{text ?? (words && tr(words))}</div>
      {onTap && <p class="text-accent">{tr('点击重试')}</p>}
      {action}
    </div>
  )
}

const KINDS = {
  loading: { image: null, text: '' },
  empty: { image: 'assets/images/common/status_no_data.png', text: '这里似乎什么都没有...' },
  noNet: { image: 'assets/images/common/status_no_net.png', text: 'Lumiq 你好像没网了～' },
  error: { image: 'assets/images/common/status_no_net.png', text: '加载失败' },
  good: { image: 'assets/images/common/status_good.png', text: '' },
} as const
type StatusViewType = keyof typeof KINDS

interface Props {
  kind: StatusViewType
  /** In place of the usual words. */
  text?: ComponentChildren
  /** Stands under the text: a button. */
  action?: ComponentChildren
  /** Tries again; also called by itself once the server can be reached again. */
  onTap?: () => void
  imageSize?: number
  /** Only as high as its content, in place of filling the page. */
  compact?: boolean
}

/**
 * The `kind` for an answer that failed; null: no answer was due. Where the server has answered, the network is not to
 * blame. What may have been done is not asked for again by itself: it would use up another draw.
 */
export function failureKind(answer: { status: string } | null): StatusViewType {
  if (answer?.status === 'error' || answer?.status === 'unclear') return 'empty'
  return isReachable.value ? 'error' : 'noNet'
}
