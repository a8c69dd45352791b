/** Lets the first page load first. */
const REST_MS = 2000

/** Installs the service worker that keeps the app's code and pictures on this device, so that it opens offline. */
export async function installOfflineWorker() {
  const workers = navigator.serviceWorker // only over https and on localhost
  if (import.meta.env.DEV) for (const old of (await workers?.getRegistrations()) ?? []) void old.unregister()
  else setTimeout(() => workers?.register(`${import.meta.env.BASE_URL}worker.js`).catch(() => {}), REST_MS)
}
