/*
 * Holds the English and Japanese wording for entering a voice room and taking or leaving a seat.
 */
import type { Translations } from '.'

export const room: Translations = {
  房间不存在: ['There is no such room', 'このルームはありません'],
  '正在进入房间...': ['Entering the room…', 'ルームに入っています…'],
  点击上麦: ['Take a seat', 'マイクに上がる'],
  上麦: ['Join in', '上がる'],
  下麦: ['Step down', '下りる'],
  已静音: ['Muted', 'ミュート中'],
  请开启麦克风权限后操作: ['Allow the microphone first', 'マイクを許可してからお試しください'],
}
