import { drawJpeg } from './drawJpeg'

export type Lens = 'back' | 'front'

export interface Camera {
  /** How many cameras the app can use; 0 where only the system's camera app can take photos. */
  count(): Promise<number>
  open(lens: Lens): Promise<MediaStream>
}

export const browserCamera: Camera = {
  async count() {
    // Over plain http browsers hide all cameras.
    const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? []
    return devices.filter((device) => device.kind === 'videoinput').length
  },

  open(lens) {
    const facingMode = lens === 'back' ? 'environment' : 'user'
    return navigator.mediaDevices.getUserMedia({
      video: { facingMode, width: { ideal: 1920 }, height: { ideal: 1080 } },
    })
  },
}

/** A JPEG of what the video shows now. */
export function takePhoto(video: HTMLVideoElement): Promise<Blob> {
  const size = { width: video.videoWidth, height: video.videoHeight }
  return drawJpeg(video, { x: 0, y: 0, ...size }, size, 95)
}
