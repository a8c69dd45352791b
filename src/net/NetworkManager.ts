/*
 * Takes the networks that a NetworkDoor reports, tests whether the internet can be reached, and
 * keeps the results as reactive values. Reports, a timer and manual refreshes lead to the same
 * reachability check, and its outcome passes through `setStatus`, which tells the listeners. The
 * type is set before the status, so listeners get the new one. Pausing the app stops the watching
 * and resuming starts it again; both are reported to the server after a second.
 */
import { Controller } from '../core/Controller'
import { Listeners } from '../core/Listeners'
import { logError, logInfo, logWarning } from '../core/log'
import { OneShot } from '../core/OneShot'
import { reactive } from '../core/reactive'
import { cancelDebounce, debounce } from '../core/throttle'
import { setAnalyticsUserProperties } from '../core/tracking'
import type { LifecycleState } from '../platform/lifecycle'
import type { NetworkDoor, NetworkKind } from '../platform/network'
import { reportUserStatus, UserStatus } from './reportUserStatus'

/** Knows which network the phone has, and reports to the server when the person opens or leaves the app. */
export class NetworkManager extends Controller {
  /**
   * The first network in the door's last report; a VPN is noted apart from it.
   */
  readonly type = reactive<NetworkKind>('none')
  readonly status = reactive<NetworkStatus>('disconnected')
  readonly isInternetReachable = reactive(false)
  /**
   * Determined at the start and on each refresh. A failed detection leaves it as it was.
   */
  readonly isVpn = reactive(false)
  /** Settles once the internet has been reached for the first time. */
  readonly firstVerified = new OneShot<boolean>()
  private listeners = new Listeners<Listener>('网络状态监听器回调出错', TAG)
  /**
   * Ends the running watch; null also means that none is running.
   */
  private stop: (() => void) | null = null
  private isFirstResume = true

  constructor(private door: NetworkDoor) {
    super()
    this.own(() => this.stopMonitoring())
    void this.initialize()
    logInfo('网络状态管理器已初始化（支持VPN检测）', TAG)
  }

  get isConnected(): boolean {
    return this.type.value !== 'none'
  }

  /**
   * A VPN hides the network beneath it: with Wi-Fi and a VPN this is 'vpn', while `type` stays
   * 'wifi'.
   */
  get currentType(): NetworkKind {
    return this.isVpn.value ? 'vpn' : this.type.value
  }

  onStatus = (hear: Listener) => this.listeners.add(hear)

  private async initialize() {
    await this.detectVpn()
    // It may have been closed during the wait. Starting then would leave a timer that nobody
    // stops.
    if (!this.isClosed) this.startMonitoring()
  }

  startMonitoring() {
    // The start and a return to the app may both call this; a second timer would double the
    // checks.
    if (this.stop) return
    const forget = this.door.onNetworks((kinds) => this.onNetworks(kinds))
    const timer = setInterval(() => void this.checkReachability(), CHECK_EVERY_MS)
    this.stop = () => {
      forget()
      clearInterval(timer)
    }
    logInfo('开始监听网络状态变化（包含VPN检测）', TAG)
    // Asks for the present state at once rather than waiting for the first change.
    void this.checkConnectivity()
  }

  stopMonitoring() {
    if (!this.stop) return
    this.stop()
    this.stop = null
    logInfo('停止监听网络状态变化', TAG)
  }

  async refresh() {
    logInfo('手动刷新网络状态（包含连通性检测）', TAG)
    await this.checkConnectivity()
    await this.detectVpn()
  }

  private async checkConnectivity() {
    try {
      this.onNetworks(await this.door.networks())
    } catch (error) {
      logError(`检查当前网络状态失败: ${error}`, TAG)
      this.setNetwork('none')
    }
  }

  private onNetworks(kinds: readonly NetworkKind[]) {
    // Read before it is overwritten, to tell a new network from a repeated report. Wi-Fi to mobile
    // goes to 'checking'; Wi-Fi reported again while 'verified' keeps its status during the check.
    const before = this.type.peek()
    this.setNetwork(kinds[0] ?? 'none')
    if (kinds.length === 0) return
    if (!this.isConnected) return this.setStatus('disconnected')
    // A new network has to be checked anew.
    if (this.type.peek() !== before || this.status.peek() !== 'verified') this.setStatus('checking')
    void this.checkReachability()
  }

  private setNetwork(type: NetworkKind) {
    const before = this.type.peek()
    this.type.value = type
    if (before === type) return
    setAnalyticsUserProperties({ network_type: networkNames[type].analytics })
    const [from, to] = [networkNames[before].label, networkNames[type].label]
    logInfo(`网络连接状态变化：${from} -> ${to}, 连接状态：${before !== 'none'} -> ${type !== 'none'}`, TAG)
  }

  private async checkReachability() {
    // Checks can overlap, as when the timer fires during a slow one. Only the latest may set the
    // status, or an old answer would replace a newer one.
    const fresh = this.latest('reachability')
    try {
      const isReachable = await this.door.isReachable()
      if (!fresh()) return
      this.isInternetReachable.value = isReachable
      if (isReachable) return this.setStatus('verified')
      if (this.isConnected) logWarning('网络已连接但无法访问互联网', TAG)
      // The type is read after the wait, since the network may have gone in the meantime.
      this.setStatus(this.isConnected ? 'restricted' : 'disconnected')
    } catch (error) {
      logError(`检查互联网连通性失败: ${error}`, TAG)
      // A check that throws says nothing about the internet, so this is not 'restricted', and
      // `isInternetReachable` keeps its last value.
      if (fresh() && this.isConnected) this.setStatus('connected')
    }
  }

  private setStatus(status: NetworkStatus) {
    const before = this.status.peek()
    this.status.value = status
    // Completed once, and with whether a network type was known at that moment: reachability is
    // tested independently of it.
    if (status === 'verified' && !this.firstVerified.isDone) {
      logInfo('真实网络连通性验证成功', TAG)
      this.firstVerified.complete(this.isConnected)
    }
    // Listeners hear changes of status only. A verified network that is replaced reaches them
    // because it passes through 'checking'.
    if (before === status) return
    logInfo(`网络状态变化：${STATUS_LABELS[before]} -> ${STATUS_LABELS[status]}`, TAG)
    this.listeners.tell((hear) => hear(status, this.type.peek()))
  }

  private async detectVpn() {
    const fresh = this.latest('vpn')
    try {
      const names = await this.door.interfaceNames()
      if (!fresh()) return
      // Part of a name is enough, in upper or lower case: 'utun3' contains 'tun' and counts as a
      // VPN.
      this.isVpn.value = names.some((name) => TUNNELS.some((tunnel) => name.toLowerCase().includes(tunnel)))
      logInfo(this.isVpn.peek() ? 'VPN网络' : '非VPN网络', TAG)
    } catch (error) {
      logError(`VPN状态检测失败: ${error}`, TAG)
    }
  }

  onLifecycleChange = (state: LifecycleState) => {
    if (state === 'paused') {
      logInfo('应用进入后台，停止网络监听', TAG)
      debounce('report-paused', REPORT_AFTER_MS, () => void reportUserStatus(UserStatus.left))
      this.stopMonitoring()
    } else if (state === 'resumed') {
      logInfo('应用回到前台，重新开始网络监听', TAG)
      cancelDebounce('report-paused') // a short look at another app is not reported
      debounce('report-resumed', REPORT_AFTER_MS, this.reportReturn)
      this.startMonitoring()
    } else if (state === 'detached') {
      logInfo('应用即将被销毁，停止网络监听', TAG)
      // Sent without the delay used above, as the app may be gone before a timer fires.
      void reportUserStatus(UserStatus.ending)
    }
  }

  /**
   * Runs a second after the return. The refresh also looks for a VPN again, which restarting the
   * watch does not.
   */
  private reportReturn = () => {
    void this.refresh()
    void reportUserStatus(this.isFirstResume ? UserStatus.firstReturn : UserStatus.returned)
    this.isFirstResume = false
  }
}

const TAG = 'NetworkManager'
/**
 * Catches an internet connection that is lost or restored without any change of network.
 */
const CHECK_EVERY_MS = 30_000
const REPORT_AFTER_MS = 1000

/** The names of each kind of network in the statistics and in the log. */
export const networkNames: Record<NetworkKind, { analytics: string; label: string }> = {
  none: { analytics: '无网络', label: '无网络' },
  wifi: { analytics: 'wifi', label: 'WiFi' },
  mobile: { analytics: '移动网络', label: '移动网络' },
  ethernet: { analytics: '以太网', label: '以太网' },
  bluetooth: { analytics: '蓝牙网桥', label: '蓝牙' },
  vpn: { analytics: 'vpn', label: 'VPN' },
  other: { analytics: '未知网络', label: '其他' },
}

/**
 * Its keys are also the possible statuses, so a new status is added here together with its label.
 */
const STATUS_LABELS = {
  disconnected: '已断开',
  /** There is a network; whether it reaches the internet could not be checked. */
  connected: '已连接',
  verified: '已验证',
  /** There is a network, but it does not reach the internet. */
  restricted: '受限制',
  checking: '检测中',
}
type NetworkStatus = keyof typeof STATUS_LABELS

/**
 * Must be lower case, because interface names are lowered before they are compared.
 */
const TUNNELS = ['tun', 'tap', 'ppp', 'pptp', 'l2tp', 'ipsec', 'vpn', 'wireguard', 'openvpn', 'softether']

type Listener = (status: NetworkStatus, type: NetworkKind) => void
