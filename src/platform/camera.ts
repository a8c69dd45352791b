import { drawJpeg } from './drawJpeg'

export type Lens = 'back' | 'front'

export interface Camera {
  /** How many the app itself can show. */
  count(): Promise<number>
  open(lens: Lens): Promise<MediaStream>
}

export const browserCamera: Camera = {
  async count() {
    // Over plain http browsers hide them all.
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

/** What the video shows now. */
export function takePhoto(video: HTMLVideoElement): Promise<Blob> {
  const size = { width: video.videoWidth, height: video.videoHeight }
  return drawJpeg(video, { x: 0, y: 0, ...size }, size, 95)
}
