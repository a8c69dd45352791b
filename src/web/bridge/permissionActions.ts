/*
 * Turns the names that a web page sends into permission types, then either asks for the permission
 * or reads its present state. The actions for a single permission share one builder, which checks
 * the name before its `run` sees it; the one for several keeps the names it knows and asks for
 * them in turn. They all share one callback for answers, and failures go to another.
 */
import { tr } from '../../core/translations'
import { list, maybe, text } from '../../models/fieldTypes'
import { type PermissionType, permissions } from '../../platform/permissions'
import { requestPermission } from '../../ui/requestPermission'
import { type Actions, actionWithAnswer, Refusal } from './action'
import type { ConnectedPage } from './ConnectedPage'

// Lets a page ask for permissions, and check them.

const NAMES: readonly PermissionType[] = [
  'photos',
  'camera',
  'microphone',
  'location',
  'notification',
  'contacts',
  'calendar',
  'storage',
  'phone',
  'sms',
]
/**
 * Case doesn't matter: `Camera` gives `camera`. A name outside the list gives null.
 */
const parsePermissionName = (name: string) => NAMES.find((one) => one === name.toLowerCase()) ?? null

interface PermissionAction {
  missing: string
  failed: string
  /**
   * `preRequestTitle` matters to `requestPermission` alone; the two actions that check ignore it.
   */
  run(type: PermissionType, preRequestTitle: string | null): Promise<unknown>
}

const CALLBACK = 'onPermissionResponse'
const whenFailed = (log: string) => ({ log, callback: 'onPermissionError', answer: ({ message }: Error) => message })

const permissionAction = ({ missing, failed, run }: PermissionAction) =>
  actionWithAnswer({
    callback: CALLBACK,
    fields: { permissionType: maybe(text), preRequestTitle: maybe(text) },
    needs: ['permissionType'],
    whenMissing: missing,
    run(_, { permissionType, preRequestTitle }) {
      const type = parsePermissionName(permissionType!)
      // An unknown name ends here, so `run` never has to deal with null.
      if (!type) throw new Refusal(tr('不支持的权限类型'))
      return run(type, preRequestTitle)
    },
    whenFailed: whenFailed(failed),
  })

/** How web pages name the states of a permission. */
const STATUS_NAMES = { granted: 'granted', ask: 'denied', denied: 'permanentlyDenied' } as const

async function askForAll(_: ConnectedPage, { permissionTypes }: { permissionTypes: readonly string[] | null }) {
  // Unknown names are dropped silently: `['Camera', 'foo']` asks for the camera alone and answers
  // with that one key.
  const types = permissionTypes!.map(parsePermissionName).filter((type) => type !== null)
  if (types.length === 0) throw new Refusal(tr('没有有效的权限类型'))
  const answers: Partial<Record<PermissionType, boolean>> = {}
  // Each request is awaited before the next begins. If one throws, the page gets the error and
  // none of the answers gathered so far.
  for (const type of types) answers[type] = await requestPermission(type)
  return answers
}

export const permissionActions: Actions = {
  requestPermission: permissionAction({
    missing: '权限请求参数不完整',
    failed: '请求权限失败',
    run: (type, title) => requestPermission(type, title ? { explanation: title } : {}),
  }),
  checkPermission: permissionAction({
    missing: '检查权限参数不完整',
    failed: '检查权限状态失败',
    async run(type) {
      // `ask` becomes `denied`, so exactly one of the three flags below is true.
      const status = STATUS_NAMES[await permissions.status(type)]
      return {
        status,
        isGranted: status === 'granted',
        isDenied: status === 'denied',
        isPermanentlyDenied: status === 'permanentlyDenied',
      }
    },
  }),
  isPermissionGranted: permissionAction({
    missing: '检查权限授予状态参数不完整',
    failed: '检查权限授予状态失败',
    run: async (type) => (await permissions.status(type)) === 'granted',
  }),
  requestMultiplePermissions: actionWithAnswer({
    callback: CALLBACK,
    fields: { permissionTypes: maybe(list(text)) },
    needs: ['permissionTypes'],
    whenMissing: '批量权限请求参数不完整',
    run: askForAll,
    whenFailed: whenFailed('批量请求权限失败'),
  }),
}
