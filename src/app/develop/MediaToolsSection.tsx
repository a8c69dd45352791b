/*
 * Draws the buttons that start uploads, a hold-to-talk button with playback, and a row for each
 * upload. It keeps no state of its own: what is shown is read from the reactives of `media` while
 * rendering, and taps call its methods.
 */
import { tr } from '../../core/translations'
import type { MediaToolsController } from './MediaToolsController'
import { ToolButton, ToolSection } from './toolParts'
import { UploadRow } from './UploadRow'

/** Buttons to try out pictures, voice recording and uploads. */
export const MediaToolsSection = ({ media }: { media: MediaToolsController }) => (
  <ToolSection title={tr('图片、语音与上传')} note={tr('同时上传 3 个，其余排队；离开此页即取消。')}>
    <div class="flex flex-wrap gap-8">
      <ToolButton onTap={media.takePicture}>{tr('拍照')}</ToolButton>
      <ToolButton onTap={media.pickPictures}>{tr('选择图片')}</ToolButton>
      <ToolButton onTap={media.uploadTestFiles}>{tr('6 个大文件')}</ToolButton>
    </div>
    <VoiceRow media={media} />
    {media.uploads.value.length > 0 && (
      <ul class="rounded-16 bg-white/5 px-14 py-4">
        {media.uploads.value.map((upload) => (
          <UploadRow key={upload.number} upload={upload} />
        ))}
      </ul>
    )}
  </ToolSection>
)

/**
 * One decimal is kept: 12340 ms becomes 12.3″.
 */
const seconds = (ms: number) => `${(ms / 1000).toFixed(1)}″`

function VoiceRow({ media: { voice, recording, startRecording } }: { media: MediaToolsController }) {
  const clip = recording.value
  const isRecording = voice.isRecording.value
  // While playing, the second button offers a pause and shows the position; in any other state it
  // offers to play and shows the recorded length.
  const isPlaying = voice.playerState.value === 'playing'
  return (
    <div class="flex gap-8">
      <button
        type="button"
        class={`h-52 flex-1 touch-none rounded-12 text-14 font-medium ${isRecording ? 'bg-accent' : 'bg-white/10'}`}
        onPointerDown={(event) => {
          // Capturing the pointer keeps its events coming to this button, so letting go ends the
          // recording even after the finger has slid off. A cancelled pointer ends it as well, and
          // the context menu is held back because a long press can open it.
          event.currentTarget.setPointerCapture(event.pointerId)
          void startRecording()
        }}
        onPointerUp={voice.finishRecording}
        onPointerCancel={voice.finishRecording}
        onContextMenu={(event) => event.preventDefault()}
      >
        {isRecording ? `${tr('松开结束')} ${seconds(voice.recordedMs.value)}` : tr('按住说话')}
      </button>
      {clip && (
        <ToolButton onTap={() => voice.toggle(clip)}>
          {tr(isPlaying ? '暂停' : '播放')} {seconds(isPlaying ? voice.positionMs.value : voice.recordedMs.value)}
        </ToolButton>
      )}
    </div>
  )
}
