import { UserInfoModel } from '../models/user'
import type { Opened } from './layers'

/** Takes a user's record, id, or id as a text. Empty for anything else. */
function userIdFromRouteArgument(argument: unknown): string {
  if (argument instanceof UserInfoModel) return String(argument.userId)
  if (typeof argument === 'string') return argument
  return Number.isInteger(argument) ? String(argument) : ''
}

/** The id of the user whose page or chat a layer shows. Links call it `id`, notifications `userId`. */
export const routeIdArgument = ({ arguments: argument, parameters }: Opened): string =>
  userIdFromRouteArgument(argument) || (parameters.id ?? parameters.userId ?? '')

/** The same as a number; null when it is none, since anybody can write a link. */
export function routeUserId(layer: Opened): number | null {
  const id = routeIdArgument(layer)
  return /^\d{1,15}$/.test(id) ? Number(id) : null
}
