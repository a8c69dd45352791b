import { reactive } from './reactive'

/** Switches that the server sets for all users; null until they are known. */
export const remoteFlags = {
  need_force_update: reactive<boolean | null>(null),
  in_china_mainland: reactive<boolean | null>(null),
  /** The party tab, the banners and the rooms' windows exist only while this is true. */
  is_switch: reactive<boolean | null>(null),
  show_sound_balloon: reactive<boolean | null>(null),
}
export type RemoteFlag = keyof typeof remoteFlags

export const isFlagOn = (name: RemoteFlag) => remoteFlags[name].value ?? name === 'in_china_mainland'
