import { UserInfoModel } from '../models/user'
import type { Opened } from './layers'

/** Whom an argument names: by their record, their id, or their id as a text. Empty for anything else. */
export function userIdFromRouteArgument(argument: unknown): string {
  if (argument instanceof UserInfoModel) return String(argument.userId)
  if (typeof argument === 'string') return argument
  return Number.isInteger(argument) ? String(argument) : ''
}

/** Whose page or chat a layer was opened for. Links name them as `id`, notifications as `userId`. */
export const routeIdArgument = ({ arguments: argument, parameters }: Opened): string =>
  userIdFromRouteArgument(argument) || (parameters.id ?? parameters.userId ?? '')

/** The same as a number, or null when it is none: links come from outside. */
export function routeUserId(layer: Opened): number | null {
  const id = routeIdArgument(layer)
  return /^\d{1,15}$/.test(id) ? Number(id) : null
}
