import { missingIn, readCompatibility } from '../../tools/phones.mjs'

/**
 * Gives a script that takes from a page what the oldest iPhone lacks: the types see that in our own code, but not in
 * packages.
 */
export function forgetNewer(): string {
  const { api, javascript } = readCompatibility()
  const isMissing = (entry: unknown) => missingIn(entry).some((browser) => browser.startsWith('safari'))
  const names = Object.entries<object>({ ...api, ...javascript.builtins }).flatMap(([owner, entry]) => {
    if (isMissing(entry)) return [[owner]]
    const parts = Object.keys(entry).filter((part) => isMissing(entry[part as never]))
    return parts.map((part) => [owner, part])
  })
  return `(${forget})(${JSON.stringify(names)})`
}

/** Runs in the page. */
function forget(names: [owner: string, part?: string][]) {
  const world = globalThis as any
  for (const [owner, part] of names) {
    if (!part) delete world[owner]
    // `Response.json()` is newer than the `json()` of each response.
    else if (part.endsWith('_static')) delete world[owner]?.[part.replace('_static', '')]
    else for (const place of [owner === 'Window' && world, world[owner], world[owner]?.prototype]) delete place?.[part]
  }
}
