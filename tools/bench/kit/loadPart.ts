const parts = import.meta.glob<object>('../*.{ts,tsx}')

/** Puts the exports of the measure's own file, `?part=NAME`, into `globalThis.inside`. */
export async function loadPart(common = {}) {
  const name = new URLSearchParams(location.search).get('part')
  const load = Object.entries(parts).find(([path]) => path.startsWith(`../${name}.ts`))?.[1]
  Object.assign(globalThis, { inside: { ...common, ...(await load?.()) } })
}
