import { openDB } from 'idb'

/** Locks a database, as a page does that is frozen in the middle of a write. Gives the function that ends it. */
export async function lockDatabase(name: string): Promise<() => void> {
  const database = await openDB(name)
  const { store } = database.transaction(database.objectStoreNames[0]!, 'readwrite')
  let isFrozen = true
  void (async () => {
    while (isFrozen) await store.count()
    database.close()
  })()
  return () => {
    isFrozen = false
  }
}
