import type { FieldTypeOrModel } from '../models/fieldTypes'
import type { ApiResponse } from './ApiResponse'
import { AppRequest } from './AppRequest'

/** Loads a page of a list that the server pages by `last_id`. */
export async function fetchCursorPage<T, Cursor = string>(
  path: string,
  { listKey, as, after, queryParameters }: Asked<T, Cursor>,
): Promise<ApiResponse<CursorPage<T, Cursor>>> {
  const answer = await AppRequest.getListWithExtras(path, {
    listKey,
    as,
    extraKeys: ['last_id'],
    queryParameters: after === null ? queryParameters : { ...queryParameters, last_id: after },
  })
  // An empty text or a zero would ask for the first page again.
  return answer.map(({ items, extras }) => ({ items, next: (extras.last_id || null) as Cursor | null }))
}

/** A page of a long list. `next` asks for the following one; null after the last. */
export interface CursorPage<T, Cursor = string> {
  items: readonly T[]
  next: Cursor | null
}

interface Asked<T, Cursor> {
  listKey: string
  as: FieldTypeOrModel<T>
  /** `next` of the page before; null for the first page. */
  after: Cursor | null
  queryParameters?: Readonly<Record<string, unknown>>
}
