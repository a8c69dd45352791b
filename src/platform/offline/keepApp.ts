/** What the first page itself needs goes first. */
const REST_MS = 2000

/** Keeps the app's code and pictures on this device, and brings what has changed. */
export async function keepApp() {
  const workers = navigator.serviceWorker // Only at a safe address.
  if (import.meta.env.DEV) for (const old of (await workers?.getRegistrations()) ?? []) void old.unregister()
  else setTimeout(() => workers?.register(`${import.meta.env.BASE_URL}worker.js`).catch(() => {}), REST_MS)
}
