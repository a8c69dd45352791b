/*
 * Builds the headers that go with a request and signs them. Each call draws a new time and nonce,
 * so a repeat that should count as the same request has to reuse the headers it was first sent
 * with.
 */
import { DistributionChannel, deviceConstants, distributionChannelName } from '../core/device'
import { findOrNull } from '../core/services'
import { settings } from '../core/settings'
import { deviceLanguage } from '../core/translations/language'
import { serverNow } from '../platform/serverClock'
import { textMd5 } from './textMd5'

/** The signature that the server checks on every request. */
export function computeRequestSign(timestamp: string, nonce: string, version: string): string {
  // The order and spelling of the parts are fixed, since the server has to arrive at the same
  // hash. Time 1, nonce 2 and version 3 begin as `App-Version3AppKey`.
  const signed = `App-Version${version}AppKey${settings.appKey}Nonce${nonce}Timestamp${timestamp}${settings.appSecret}`
  return textMd5(signed).toUpperCase()
}

/** The headers of every request: login, device, version of the app, and signature. */
export function commonHeaders(): Record<string, string> {
  const device = deviceConstants()
  const timestamp = String(serverNow())
  // Nine digits without a leading zero: a random 0 gives 100000000, and 0.5 gives 550000000.
  const nonce = String(100_000_000 + Math.floor(Math.random() * 900_000_000))
  const version = device?.appVersion ?? ''
  return {
    'Access-Token': findOrNull('UserStore')?.accessToken ?? '',
    Language: deviceLanguage(),
    'Device-Id': device?.androidId ?? '',
    'Device-Os': String(device?.osType ?? 0),
    'Os-version': device?.osVersion ?? '',
    'Device-Model': device?.model ?? '',
    'package-name': device?.packageName ?? '',
    'package-channel': String(DistributionChannel[distributionChannelName()]),
    ...(findOrNull('NetworkManager')?.currentType === 'vpn' && { Vpn: '1' }),
    Timestamp: timestamp,
    Nonce: nonce,
    Sign: computeRequestSign(timestamp, nonce, version),
    'App-version': version,
  }
}
