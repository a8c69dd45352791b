import type { FileStore } from '../platform/files'

/** What can be found by name. Each service adds its line beside its class. */
export interface Services {
  Files: FileStore
}

const provided = new Map<keyof Services, unknown>()

export function provide<N extends keyof Services>(name: N, service: Services[N]): () => void {
  provided.set(name, service)
  return () => {
    if (provided.get(name) === service) provided.delete(name)
  }
}

export function findOrNull<N extends keyof Services>(name: N): Services[N] | null {
  return (provided.get(name) as Services[N]) ?? null
}

export function find<N extends keyof Services>(name: N): Services[N] {
  const service = findOrNull(name)
  if (service === null) throw new Error(`nobody provides ${String(name)}`)
  return service
}
