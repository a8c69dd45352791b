import type { ComponentChildren, CSSProperties, VNode } from 'preact'
import type { Layer } from '../../core/layers'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { showDialog } from './open'

/** Asks a question. True: confirmed; false: cancelled; undefined: closed in another way, without calling either. */
export const showConfirmDialog = (name: string, { until, ...question }: Question) =>
  showDialog<boolean>(name, (dialog) => <Confirm dialog={dialog} {...question} />, { barrierOpacity: 0.3, until })

const ALIGNED = { start: 'text-start', center: 'text-center', end: 'text-end' }

interface Question {
  title?: ComponentChildren
  titleAlign?: keyof typeof ALIGNED
  message?: ComponentChildren
  messageAlign?: keyof typeof ALIGNED
  messageStyle?: CSSProperties
  cancelText?: string
  confirmText?: string
  confirmColor?: string
  /** One button in place of two; it confirms. */
  singleButtonText?: string
  /** Draws another button in place of the one that confirms; it calls `confirm`. */
  confirmButton?: (confirm: () => void) => VNode
  lightStyle?: boolean
  /** The dialog stays open after a tap on a button. */
  keepOpen?: boolean
  onConfirm?: () => unknown
  onCancel?: () => unknown
  /** Closes it unanswered: what it asks about is over. */
  until?: AbortSignal
}

function Confirm({
  dialog,
  lightStyle,
  keepOpen,
  ...question
}: Omit<Question, 'until'> & { dialog: Layer<undefined, boolean> }) {
  const { titleAlign = 'center', messageAlign = 'center', confirmColor = 'var(--color-accent)' } = question
  const { title, message, singleButtonText } = question
  const answer = (isYes: boolean, run?: () => unknown) => () => {
    const given = run?.()
    if (!keepOpen) dialog.close(typeof given === 'boolean' ? given : isYes)
  }
  const confirm = answer(true, question.onConfirm)
  return (
    <section
      class={`w-300 overflow-hidden whitespace-pre-line rounded-22 pb-18 ${lightStyle ? 'bg-white text-page' : 'bg-sheet'}`}
    >
      <div class="px-24 pt-28 pb-20">
        {title && <h2 class={`text-16 font-semibold ${ALIGNED[titleAlign]}`}>{title}</h2>}
        {message && (
          <p
            class={`mt-16 line-clamp-10 text-14 leading-normal ${ALIGNED[messageAlign]} ${lightStyle ? 'text-muted' : 'text-soft'}`}
            style={question.messageStyle}
          >
            {message}
          </p>
        )}
      </div>
      <div class="flex text-16 font-medium">
        {!singleButtonText && (
          <AppButton
            class={`h-42 flex-1 ${lightStyle ? 'text-muted' : 'text-white/60'}`}
            onTap={answer(false, question.onCancel)}
          >
            {question.cancelText ?? tr('取消')}
          </AppButton>
        )}
        {question.confirmButton?.(confirm) ?? (
          <AppButton class="h-42 flex-1" onTap={confirm}>
            <span style={{ color: confirmColor }}>{singleButtonText ?? question.confirmText ?? tr('确认')}</span>
          </AppButton>
        )}
      </div>
    </section>
  )
}
