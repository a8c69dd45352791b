import { tr } from '../core/translations'
import { AppButton } from './AppButton'

interface Props {
  text: string
  /** Tries again. */
  onTap: () => unknown
  class?: string
}

/** Says why something is missing, in one line: for where a `StatusView` has no space. */
export const FailureLine = ({ text, onTap, class: look = '' }: Props) => (
  <AppButton class={`gap-8 px-20 text-12 ${look}`} onTap={onTap}>
    <span class="truncate">{text}</span>
    <span class="shrink-0 underline underline-offset-2">{tr('点击重试')}</span>
  </AppButton>
)
