import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { RichTextMessage, RichTextSegment } from '../../models/roomKinds'
import { AppButton } from '../../ui/AppButton'
import { parseHexColor } from '../../ui/parseHexColor'
import type { DrawRow } from '../messages/ScreenRow'
import { ScreenRowBox } from '../messages/screenRowParts'
import { roomMessage } from './roomMessage'

/** A notice in several colours. What has a link can be tapped. */
const RichTextLine: DrawRow<RichTextMessage> = ({ data: { spans } }) => (
  <ScreenRowBox>
    {spans.map(({ text, color, deepLink }, at) => {
      const style = { color: (color && parseHexColor(color)) || undefined }
      if (!deepLink) {
        return (
          <span key={at} style={style}>
            {text}
          </span>
        )
      }
      return (
        <AppButton key={at} class="inline [--touch:28px]" onTap={() => find('JumpManager').handleLink(deepLink)}>
          <span style={style}>{text}</span>
        </AppButton>
      )
    })}
  </ScreenRowBox>
)

export const roomRichText = roomMessage('room_rich_text', { Row: RichTextLine })

/** The row that says that the public screen was turned off, or on again. */
export const textMuteNotice = (isMuted: boolean) => {
  const text = tr(isMuted ? '管理员关闭了公屏发言' : '管理员开启了公屏发言')
  return [RichTextLine, RichTextMessage.whole({ spans: [RichTextSegment.of({ text })] })] as const
}
