/*
 * Draws the camera screen from the controller's signals. While no view has failed, a video element
 * shows the live stream; a failure replaces it with a notice whose tap calls `open` again. Once
 * `photo` is set, the picture is laid over the video and the footer changes from the shutter to
 * retake and use. The stream reaches the video through an effect.
 */
import { useEffect, useMemo, useRef } from 'preact/hooks'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton, ImageButton, MainButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { StatusView } from '../../ui/StatusView'
import { CameraController } from './CameraController'

export default screen(
  (page: ConstructorParameters<typeof CameraController>[0]) => new CameraController(page),
  (camera) => <CameraPage camera={camera} />,
)

function CameraPage({ camera }: { camera: CameraController }) {
  const video = useRef<HTMLVideoElement>(null)
  const liveView = camera.liveView.value
  const photo = camera.photo.value
  const stream = liveView.at === 'live' ? liveView.stream : null
  // `srcObject` is a property that takes an object, so it is set on the element and not as an
  // attribute. The effect runs again for each new stream, and null lets go of the old one. In the
  // failed state there is no video element, hence the check.
  useEffect(() => {
    if (video.current) video.current.srcObject = stream
  }, [stream])
  return (
    <div class="relative flex h-full flex-col bg-black">
      <AppNavBar class="z-1" />
      {liveView.at === 'failed' ? (
        <StatusView kind="error" text={tr('相机打不开')} onTap={camera.open} />
      ) : (
        <video
          ref={video}
          class={`absolute inset-0 size-full object-contain ${camera.lens.value === 'front' ? '-scale-x-100' : ''}`}
          autoplay
          playsInline
          muted
        />
      )}
      {photo && <Photo content={photo} />}
      {photo ? (
        <footer class="absolute inset-x-0 bottom-0 flex h-160 items-center justify-between px-24 whitespace-nowrap pb-safe">
          <AppButton class="h-48 px-16 text-16" onTap={camera.retake}>
            {tr('重拍')}
          </AppButton>
          <MainButton onTap={camera.use}>{tr('使用')}</MainButton>
        </footer>
      ) : (
        <footer class="absolute inset-x-0 bottom-0 grid h-160 grid-cols-3 items-center justify-items-center pb-safe">
          <span />
          <AppButton
            class="size-72 rounded-36 border-4 border-white p-4 disabled:opacity-40"
            label={tr('拍照')}
            onTap={stream && (() => camera.shoot(video.current!))}
          >
            <span class="size-full rounded-36 bg-white" />
          </AppButton>
          {camera.flip.value && (
            <ImageButton
              source="assets/icons/camera_flip.png"
              label={tr('切换镜头')}
              class="size-48"
              onTap={camera.flip.value}
            />
          )}
        </footer>
      )}
    </div>
  )
}

function Photo({ content }: { content: Blob }) {
  // The memo keeps one address for each photo. Without it every redraw would make a new one, and
  // each holds on to the blob until it is revoked.
  const address = useMemo(() => URL.createObjectURL(content), [content])
  // Runs when the address changes or the photo leaves the screen, as after a retake.
  useEffect(() => () => URL.revokeObjectURL(address), [address])
  return <img class="absolute inset-0 size-full bg-black object-contain" src={address} alt="" />
}
