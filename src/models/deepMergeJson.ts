import { isObject } from './fieldTypes'

/** `base` with `update` laid over it: null removes a key, objects merge, everything else replaces. */
export function deepMergeJson(base: unknown, update: unknown): unknown {
  if (!isObject(update)) return update
  const merged: Record<string, unknown> = isObject(base) ? { ...base } : {}
  for (const [key, value] of Object.entries(update)) {
    if (value === null) delete merged[key]
    else merged[key] = isObject(value) ? deepMergeJson(merged[key], value) : value
  }
  return merged
}
