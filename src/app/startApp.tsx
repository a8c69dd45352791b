/*
 * Brings the app up in a fixed order: crash logging first, then the store, the translations and
 * the channel, then the routes and the root view, and last the services and the splash page. Later
 * steps lean on earlier ones: whether the agreement is shown depends on both the channel and the
 * store, and the services start only inside the callback handed to the crash client. Pages can be
 * open before the services exist, so the back handler looks the room up in a way that may find
 * nothing.
 */
import { render } from 'preact'
import { isDomesticChannel, loadDistributionChannel } from '../core/device'
import { LocalStore, setStorage } from '../core/LocalStore'
import { addRouteListener } from '../core/layers'
import { logError, setLogReceivers } from '../core/log'
import { replaceLostPictures } from '../core/lostFiles'
import { clearStackTo, goBack, installRoutes } from '../core/navigation'
import { setReload } from '../core/Slot'
import { findOrNull, provide } from '../core/services'
import { outsideUrl, settings } from '../core/settings'
import { loadTranslations, tr } from '../core/translations'
import { deviceLanguage } from '../core/translations/language'
import { BrowserAppLinks } from '../platform/appLinks'
import { armBackButton, listenBackButton } from '../platform/backButton'
import { BrowserCrashClient } from '../platform/crash'
import { PlainCrashReceiver, SentryReceiver } from '../platform/crashReceivers'
import { BrowserDevice } from '../platform/device'
import { BrowserFiles, type FileStore } from '../platform/files'
import { openBox } from '../platform/KeyValueBox'
import { Outbox } from '../platform/Outbox'
import { installOfflineWorker } from '../platform/offline/installOfflineWorker'
import { unlockPlayers } from '../platform/players'
import { loadLatinFont, loadLatinFontFirst } from '../ui/fonts/loadLatinFont'
import { showToast } from '../ui/toast'
import { setCrashClient } from './crashScope'
import { initBackgroundServices, initServices } from './initServices'
import { listenAppLinks } from './listenAppLinks'
import { RootView } from './RootView'
import { reloadApp } from './reloadApp'
import { routes } from './routes'
import { showAgreementGate } from './showAgreementGate'

/** Starts the app, from an empty document to its first page. */
export async function startApp() {
  unlockPlayers()
  replaceLostPictures()
  const appLinks = new BrowserAppLinks() // before entries of the history copy the address
  const device = new BrowserDevice()
  const crash = new BrowserCrashClient(device)
  // Set before the store is opened, because a failed write to the store is reported through
  // `logError`.
  setLogReceivers({ crash })
  setCrashClient(crash)
  // Where the browser lets nothing be stored, `index.html` has said so, and this does not run.
  setStorage(await openBox('pelmo', (error) => logError(`本地存储写入失败: ${error}`, 'store')))
  // None of the three needs another's result, so they run side by side. In a language other than
  // English the last entry is plain `false`, which `Promise.all` takes as settled.
  const [language] = await Promise.all([
    loadTranslations(),
    loadDistributionChannel(device),
    deviceLanguage() === 'en' && loadLatinFontFirst(),
  ])
  document.documentElement.lang = language
  installRoutes(routes)
  setReload(reloadApp)
  mount(document.getElementById('root')!)
  // `get` gives null both for a missing value and for a store that fails, so in doubt the terms
  // are shown again. Nothing below this line runs until the person has agreed.
  if (isDomesticChannel() && !LocalStore.get('agree_android_store_rule')) await showAgreementGate()
  const files = new BrowserFiles()
  provide('Files', files)
  await crash.start(crashReceiver(files, 'pro'), async () => {
    const servicesReady = initServices(device)
    // The splash page is opened before the services are ready and gets their promise as its
    // argument, so it must cope with services that are still missing.
    const splashGone = clearStackTo('/splash', { arguments: servicesReady })!
    await servicesReady
    void initBackgroundServices()
    listenAppLinks(appLinks, splashGone)
    void splashGone.then(installOfflineWorker)
    void loadLatinFont(splashGone)
  })
}

/** "Back" on the last page would leave the app, and the room with it. True: somebody is in one, and is told so. */
function stayInRoom(): boolean {
  const isInRoom = Boolean(findOrNull('RoomManager')?.room.peek())
  if (isInRoom) showToast(tr('你还在房间里，关闭小窗后才能离开'))
  return isInRoom
}

/**
 * An empty `crashDsn` counts as none, and crashes then go through the outbox.
 */
const crashReceiver = (files: FileStore, environment: string) =>
  settings.crashDsn
    ? new SentryReceiver(settings.crashDsn, environment)
    : new PlainCrashReceiver(new Outbox({ files, name: 'crashes', receiver: outsideUrl('crashes') }), environment)

function mount(root: HTMLElement) {
  // Preact would otherwise take over elements that already stand in the root for its first render.
  root.replaceChildren()
  render(<RootView />, root)
  // The order matters: `stayInRoom` runs, and shows its message, only when `goBack` had nothing to
  // do.
  listenBackButton(() => goBack() || stayInRoom())
  addRouteListener(armBackButton)
}
