import { isObject } from '../../src/models/fieldTypes'

/** Where one of these is missing, it means something else than 0 or `false`. */
const ALWAYS_TOLD = ['is_following', 'is_black', 'is_follow', 'chatted', 'in_china_mainland']

const isEmpty = (value: unknown) =>
  value === '' || value === null || (typeof value === 'object' && Object.keys(value).length === 0)

/**
 * Servers say in two ways that there is nothing, and the app has to know both. Half of the endpoints leave out zeros,
 * `false`, empty texts and lists; the others write null in place of a text, a list or data.
 */
export function sayNothing(path: string, answer: unknown): unknown {
  const isLeftOut = path.length % 2 === 0
  const write = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(write)
    if (!isObject(value)) return value
    const json = typeof value.toJson === 'function' ? value.toJson() : value
    const parts = Object.entries(json).filter(
      ([key, part]) => !isLeftOut || ALWAYS_TOLD.includes(key) || (part && !isEmpty(part)),
    )
    return Object.fromEntries(parts.map(([key, part]) => [key, isEmpty(part) ? null : write(part)]))
  }
  return write(answer)
}
