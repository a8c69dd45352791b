/*
 * Reads what the platform tells about the device and keeps it in module state for the rest of the
 * app: the store channel, the constants and the screen's measures. The load and read functions
 * fill that state and the small getters hand it out, so whoever asks earlier gets the defaults, or
 * null for the constants. Failures are swallowed or logged here, and none of them reaches the
 * caller.
 */
import type { Device } from '../platform/device'
import { logDebug, logError } from './log'

/** The app stores, and their numbers on the server. */
export const DistributionChannel = {
  official: 1,
  apple: 2,
  google: 3,
  huawei: 4,
  xiaomi: 5,
  oppo: 6,
  vivo: 7,
  honor: 8,
  yyb: 9,
  baidu: 10,
} as const
export type ChannelName = keyof typeof DistributionChannel

let channel: ChannelName = 'official'

/**
 * `Object.hasOwn` keeps out inherited names such as `toString`, which `in` would accept.
 */
const parseDistributionChannel = (name: unknown): ChannelName =>
  typeof name === 'string' && Object.hasOwn(DistributionChannel, name) ? (name as ChannelName) : 'official'

/**
 * A failed lookup becomes null, which parses to `official`.
 */
export async function loadDistributionChannel(device: Device) {
  channel = parseDistributionChannel(await device.getChannel().catch(() => null))
}

export const distributionChannelName = () => channel
/** Only copies from Chinese stores show the agreement, WeChat login and the teenager mode. */
export const isDomesticChannel = () => channel !== 'apple' && channel !== 'google'

export interface DeviceConstants {
  androidId: string
  model: string
  osVersion: string
  appVersion: string
  packageName: string
  /**
   * -1 is for HarmonyOS alone; Android and iPhone share 1 and differ in `osName`.
   */
  osType: 1 | -1
  osName: 'android' | 'harmonyOS' | 'ios'
}

let constants: DeviceConstants | null = null
export const deviceConstants = () => constants

export async function readDeviceConstants(device: Device) {
  try {
    // A failed check counts as not HarmonyOS, so the other constants are still read.
    const isHarmonyOS = await device.isHarmonyOS().catch((error) => {
      logError(`Error checking HarmonyOS: ${error?.message}`)
      return false
    })
    // Assigned only once the id has arrived: if `getId` rejects, `constants` stays as it was.
    constants = {
      androidId: (await device.getId()) ?? '',
      model: toHeaderText(device.model),
      osVersion: device.osVersion,
      appVersion: device.appVersion,
      packageName: device.packageName,
      osType: isHarmonyOS ? -1 : 1,
      osName: isHarmonyOS ? 'harmonyOS' : device.isIPhone ? 'ios' : 'android',
    }
  } catch (error) {
    logError(`Error detecting: ${error}`, 'constant')
  }
}

// Headers may hold nothing but ASCII.
const toHeaderText = (model: string) =>
  [...model].some((letter) => letter > '\x7f') ? encodeURIComponent(model) : model

export const ScreenMetrics = { width: 375, height: 812, topInset: 0, bottomInset: 0, pixelRatio: 3 }

export function readScreenMetrics(device: Device) {
  try {
    const { width, height, topInset, bottomInset, pixelRatio } = device.measure()
    logDebug(`PreRunApp Size: ${width * pixelRatio} x ${height * pixelRatio}`, 'constant')
    logDebug(`PreRunApp Padding: ${topInset * pixelRatio}, ${bottomInset * pixelRatio}`, 'constant')
    // A width, height or ratio of 0 is replaced by its default, while an inset of 0 is a real
    // value and is kept.
    Object.assign(ScreenMetrics, {
      width: width || 375,
      height: height || 812,
      topInset,
      bottomInset,
      pixelRatio: pixelRatio || 3,
    })
  } catch (error) {
    // Width, height and ratio keep their last values here; only the insets are set.
    Object.assign(ScreenMetrics, { topInset: 20, bottomInset: 10 })
    logError(`Error getting screen size: ${error}`, 'constant')
  }
}

/** The design is 375 wide. */
export const screenWidthScale = () => ScreenMetrics.width / 375
