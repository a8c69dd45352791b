import { logDebug, logWarning } from '../core/log'
import { navigateTo, type RouteName } from '../core/navigation'
import { writeJson } from '../models/json'
import { linkTargets, type Parameters } from './linkTargets'

const TAG = 'JumpManager'

/** Opens a link without its scheme, `room?id=5`. An unknown one does nothing, and parameters are always texts. */
export async function openAppLink(link: string, { isFromOutside }: { isFromOutside: boolean }) {
  const { name, path, parameters } = readLink(link)
  logDebug(`🔗 路由路径: ${path}, 外显名: ${name}`, TAG)
  logDebug(`🔗 参数: ${writeJson(parameters)}`, TAG)
  const target = Object.hasOwn(linkTargets, path) ? linkTargets[path]! : 'notForLinks'
  if (target === 'notForLinks') return logWarning(`🔗 链接不能打开该页面: ${path}`, TAG)
  if (target === 'page')
    return void navigateTo(`/${path}` as RouteName, { parameters, keepsSheets: !parameters.operation })
  if (isFromOutside && target.ask !== 'showsOnly' && !(await target.ask(parameters))) return
  await target.open(parameters)
}

/** One encoded text: a name for people, closed by "$", if there is one; the path; the parameters. */
function readLink(link: string): { name: string; path: string; parameters: Parameters } {
  const text = decodeURIComponent(link)
  const queryAt = `${text}?`.indexOf('?')
  const address = text.slice(0, queryAt)
  const pathAt = address.indexOf('$') + 1
  return {
    name: address.slice(0, Math.max(0, pathAt - 1)),
    path: address.slice(pathAt).replace(/^\/+/, ''),
    parameters: Object.fromEntries(new URLSearchParams(text.slice(queryAt + 1))),
  }
}
