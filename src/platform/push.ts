import { noticeKey } from './appLinks'
import { openTabConnection } from './tabs'

/** A notification of the phone. */
export interface PushNotice {
  title: string
  body: string
  icon: string
  /** A newer one with the same name takes its place. */
  name: string
  /** Given to `onTap` when it is tapped. */
  ext: string
}

/** Notifications while the app is in the background. */
export interface Push {
  /** `onTap` runs when a notification is tapped. Call the result to stop that. */
  register(onTap: (ext: string) => void): () => void
  /** Does nothing while the app is in front, in this tab or another, or without permission. */
  show(notice: PushNotice): Promise<void>
  /** Removes a shown notification. */
  withdraw(name: string): Promise<void>
  /** Call at sign-out: removes all notifications and ends the subscription. */
  unregister(): Promise<void>
}

/** How long another tab has to say that it is in front. */
const ANSWER_MS = 200

const workerOf = async () => navigator.serviceWorker?.getRegistration()

/** Phones show notifications only through the service worker, which passes the tap on to this tab. */
export class BrowserPush implements Push {
  private shown = new Map<string, Notification>()
  private onTap: (ext: string) => void = () => {}
  private tabs = openTabConnection<'who is in front?' | 'me'>('in_front')

  register(onTap: (ext: string) => void) {
    this.onTap = onTap
    const stopAnswering = this.tabs.listen((words) => {
      if (words === 'who is in front?' && !document.hidden) this.tabs.tell('me')
    })
    const hear = ({ data }: MessageEvent) => typeof data?.tapped === 'string' && onTap(data.tapped)
    navigator.serviceWorker?.addEventListener('message', hear)
    return () => {
      this.onTap = () => {}
      stopAnswering()
      navigator.serviceWorker?.removeEventListener('message', hear)
    }
  }

  private isOtherTabInFront = () =>
    new Promise<boolean>((settle) => {
      const stop = this.tabs.listen((words) => words === 'me' && answer(true))
      const timer = setTimeout(() => answer(false), ANSWER_MS)
      const answer = (isInFront: boolean) => {
        clearTimeout(timer)
        stop()
        settle(isInFront)
      }
      this.tabs.tell('who is in front?')
    })

  async show({ title, body, icon, name, ext }: PushNotice) {
    if (!document.hidden || globalThis.Notification?.permission !== 'granted') return
    if (await this.isOtherTabInFront()) return
    const worker = await workerOf()
    if (worker?.active) {
      return worker.showNotification(title, {
        body,
        icon,
        tag: name,
        data: { ext, page: location.href, key: noticeKey() },
      })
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
