/*
 * Writes text to the clipboard; the toast appears only if that did not reject.
 */
import { tr } from '../core/translations'
import { writeClipboard } from '../platform/clipboard'
import { showToast } from './toast'

export async function copyText(text: string): Promise<void> {
  await writeClipboard(text)
  showToast(tr('已复制'))
}
