/** Messages that reach the device while the app is closed. */
export interface Push {
  /** No more of them for whoever was signed in. */
  unregister(): Promise<void>
}

export class BrowserPush implements Push {
  async unregister() {
    const worker = await navigator.serviceWorker?.getRegistration()
    const subscription = await worker?.pushManager?.getSubscription()
    await subscription?.unsubscribe()
  }
}
