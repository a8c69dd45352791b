/** What calls the person back into the app. */
export interface Notice {
  title: string
  body: string
  icon: string
  /** A newer one with the same name takes its place. */
  name: string
  /** Comes back with the tap. */
  ext: string
}

/** Messages for who doesn't look at the app. */
export interface Push {
  /** From now on the app hears of taps. The answer ends it. */
  register(onTap: (ext: string) => void): () => void
  /** Shows a notice, unless the person looks at the app or wants none. */
  show(notice: Notice): Promise<void>
  /** What it said holds no longer. */
  withdraw(name: string): Promise<void>
  /** No more of them for whoever was signed in. */
  unregister(): Promise<void>
}

const workerOf = async () => navigator.serviceWorker?.getRegistration()

/** Phones show notices through the worker alone; it hands the tap to this tab, by its address. */
export class BrowserPush implements Push {
  private shown = new Map<string, Notification>()
  private onTap: (ext: string) => void = () => {}

  register(onTap: (ext: string) => void) {
    this.onTap = onTap
    const hear = ({ data }: MessageEvent) => typeof data?.tapped === 'string' && onTap(data.tapped)
    navigator.serviceWorker?.addEventListener('message', hear)
    return () => {
      this.onTap = () => {}
      navigator.serviceWorker?.removeEventListener('message', hear)
    }
  }

  async show({ title, body, icon, name, ext }: Notice) {
    if (!document.hidden || globalThis.Notification?.permission !== 'granted') return
    const worker = await workerOf()
    if (worker?.active) {
      return worker.showNotification(title, { body, icon, tag: name, data: { ext, page: location.href } })
    }
    const notification = new Notification(title, { body, icon, tag: name })
    this.shown.set(name, notification)
    notification.onclick = () => {
      focus()
      notification.close()
      this.onTap(ext)
    }
  }

  async withdraw(name: string) {
    this.shown.get(name)?.close()
    this.shown.delete(name)
    const worker = await workerOf()
    for (const notification of (await worker?.getNotifications({ tag: name })) ?? []) notification.close()
  }

  async unregister() {
    const worker = await workerOf()
    for (const notification of [...this.shown.values(), ...((await worker?.getNotifications()) ?? [])]) {
      notification.close()
    }
    this.shown.clear()
    const subscription = await worker?.pushManager?.getSubscription()
    await subscription?.unsubscribe()
  }
}
