import type { Hono } from 'hono'
import { modules } from '../cloud/modules'
import type { Api } from '../cloud/server/http'
import type { World } from '../cloud/World'
import { writeJson } from '../src/models/json'
import type { Fields } from '../src/models/Model'
import { commonHeaders } from '../src/net/sign'

/** All endpoints, found by letting each module register its own: a new one is tested without being named. */
export function endpointsOf(world: World): Endpoint[] {
  const found: Endpoint[] = []
  const methods = (isOpen: boolean) => {
    const note = (method: string) => (path: string, fields: Fields) => found.push({ method, path, fields, isOpen })
    return { get: note('GET'), draw: note('GET'), post: note('POST'), put: note('PUT'), delete: note('DELETE') }
  }
  const api = { ...methods(false), open: methods(true) } as unknown as Api
  for (const module of Object.values(modules)) module.serve?.(api, world)
  return found
}

export interface Endpoint {
  method: string
  path: string
  fields: Fields
  /** Answers also who has not signed in. */
  isOpen: boolean
}

/** Asks an endpoint as whoever has this token, without the app. */
export function askEndpoint(site: Hono, { method, path }: Endpoint, token: string, asked: object = {}) {
  const isInAddress = method === 'GET' // an address holds texts alone
  const written = Object.entries(asked).map(([key, value]) => [
    key,
    typeof value === 'string' ? value : writeJson(value),
  ])
  return site.request(`/api${path}${isInAddress ? `?${new URLSearchParams(written)}` : ''}`, {
    method,
    headers: { ...commonHeaders(), 'Access-Token': token },
    body: isInAddress ? undefined : writeJson(asked),
  })
}
