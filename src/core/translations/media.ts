/*
 * Gives the English and Japanese wording for taking, choosing and cropping pictures and for
 * recording sound, looked up by the Chinese text itself. Each value is a pair with English first
 * and Japanese second. The pairs are spread into `translationTable`, so a text that also stands in
 * another file must read the same there.
 */
import type { Translations } from '.'

/**
 * A key is the exact Chinese text, so a changed comma or space makes it another entry. The % in
 * 最多还能选%个 holds the place of the number and stays in both forms.
 */
export const media = {
  拍照: ['Take a photo', '写真を撮る'],
  从相册选择: ['Choose from album', 'アルバムから選ぶ'],
  重拍: ['Retake', '撮り直す'],
  使用: ['Use photo', '使用する'],
  切换镜头: ['Switch camera', 'カメラを切り替える'],
  相机打不开: ['Couldn’t open the camera', 'カメラを開けませんでした'],
  裁切: ['Crop', 'トリミング'],
  原图: ['Original', '元の比率'],
  正方形: ['Square', '正方形'],
  '4:3': ['4:3', '4:3'],
  需要访问您的相册以选择图片: [
    'Lumiq needs access to your photos so you can choose one',
    '画像を選ぶには、写真へのアクセス許可が必要です',
  ],
  需要访问您的相机以拍摄照片: [
    'Lumiq needs access to your camera to take a photo',
    '写真を撮るには、カメラへのアクセス許可が必要です',
  ],
  需要访问您的麦克风以录制音频: [
    'Lumiq needs access to your microphone to record',
    '録音するには、マイクへのアクセス許可が必要です',
  ],
  当前无相册访问权限: ['No access to your photos', '写真へのアクセスが許可されていません'],
  '有图片无法使用，请换一张': [
    'Some pictures can’t be used. Please choose others',
    '使用できない画像があります。別の画像を選んでください',
  ],
  '最多还能选%个': ['You can choose up to % more', '選べるのはあと%件までです'],
  '麦克风打不开，请稍后再试': [
    'Can’t open the microphone. Please try again later',
    'マイクを使えません。しばらくしてからお試しください',
  ],
  '麦克风断开了，录音到此为止': [
    'The microphone was disconnected. Recording stopped',
    'マイクの接続が切れたため、録音を終了しました',
  ],
  录制已在进行中: ['Already recording', 'すでに録音中です'],
  麦克风权限被拒绝: ['No access to the microphone', 'マイクへのアクセスが許可されていません'],
  '当前闭麦中，请先取消闭麦后操作': [
    'Your mic is muted. Unmute it first',
    'マイクがミュート中です。解除してから操作してください',
  ],
  '当前房间闭麦中，请先取消闭麦后操作': [
    'Your mic is muted in the room. Unmute it first',
    'ルームでマイクがミュート中です。解除してから操作してください',
  ],
  当前不在录制状态: ['Not recording', '録音していません'],
  录制文件无效: ['The recording is empty', '録音できませんでした'],
} satisfies Translations
