import type { FileStore } from '../platform/files'

/** Services that `find` gives by name. `app/initServices.ts` lists them. */
export interface Services {
  Files: FileStore
}

const provided = new Map<keyof Services, unknown>()

/** Registers a service. Call the result to remove it. */
export function provide<N extends keyof Services>(name: N, service: Services[N]): () => void {
  provided.set(name, service)
  return () => {
    if (provided.get(name) === service) provided.delete(name)
  }
}

export function findOrNull<N extends keyof Services>(name: N): Services[N] | null {
  return (provided.get(name) as Services[N]) ?? null
}

/** Throws when nobody provides the service; `findOrNull` does not. */
export function find<N extends keyof Services>(name: N): Services[N] {
  const service = findOrNull(name)
  if (service === null) throw new Error(`nobody provides ${String(name)}`)
  return service
}
