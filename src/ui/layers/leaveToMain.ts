import { layers } from '../../core/layers'
import { backToMain } from '../../core/navigation'
import { askToLose, pagesInUse } from './askToLose'

let leaving: Promise<boolean> | null = null

/**
 * Closes all above the main page, unless somebody would rather go on with what they have begun there. A second link that
 * leads there meanwhile waits for the answer to the same question.
 */
export function leaveToMain(): Promise<boolean> {
  leaving ??= leave().finally(() => {
    leaving = null
  })
  return leaving
}

async function leave(): Promise<boolean> {
  for (const page of pagesInUse().toReversed()) {
    const isSure = await (page.askToLose?.() ?? askToLose('你编辑的内容还未保存提交，确定放弃并退出吗？'))
    if (!isSure) return false
  }
  for (const layer of layers.peek()) layer.begun.clear()
  backToMain()
  return true
}
