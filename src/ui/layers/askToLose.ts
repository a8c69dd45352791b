import { isPage, type Layer, layers } from '../../core/layers'
import { type AppText, tr } from '../../core/translations'
import { showConfirmDialog } from './showConfirmDialog'

/** Asks whether what somebody has begun may be lost. */
export const askToLose = (title: AppText) =>
  showConfirmDialog('unsent_alert', {
    title: tr(title),
    cancelText: tr('放弃'),
    confirmText: tr('继续编辑'),
    onCancel: () => true,
    onConfirm: () => false,
  })

/** The pages on which somebody has begun something, lowest first. A crop, for example, counts as its page's. */
export const pagesInUse = (): readonly Layer[] =>
  layers.peek().filter((layer) => isPage(layer) && !layer.route.isForPageBelow && layer.isInUse)

/** Whether the app may be loaded anew, since a page's code can't come otherwise. */
export const mayReload = async () =>
  pagesInUse().length === 0 ||
  (await askToLose('需要重新加载才能打开，你编辑的内容还未保存提交，确定放弃吗？')) === true

/** Lets the browser ask before somebody closes the window, or loads it anew, who has begun something. */
export function askBeforeUnload(): () => void {
  const ask = (event: BeforeUnloadEvent) => {
    if (pagesInUse().length === 0) return
    event.preventDefault()
    event.returnValue = true // for Chrome before version 119
  }
  addEventListener('beforeunload', ask)
  return () => removeEventListener('beforeunload', ask)
}
