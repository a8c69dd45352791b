/*
 * Shows an id behind its icon, in a button that copies it. Without an id the icon stands alone and
 * there is no tap handler.
 */
import { AppButton } from '../AppButton'
import { copyText } from '../copyText'
import { AppImage } from '../picture/AppImage'

interface Props {
  publicId?: string
  /**
   * The letters follow it, in rem: 14 gives 14 * 11 / 14 / 16 = 0.6875rem.
   */
  height?: 14 | 16
}

/** The number by which others find somebody. A tap copies it. */
export const UserIdChip = ({ publicId, height = 16 }: Props) => (
  <AppButton label={`ID ${publicId ?? ''}`} onTap={publicId ? () => copyText(publicId) : null}>
    <span
      class="flex items-center gap-4 rounded-8 bg-black/30 pl-1 font-number font-semibold text-white/60"
      style={{
        height: `${height / 16}rem`,
        paddingRight: publicId ? '6px' : '1px',
        fontSize: `${(height * 11) / 14 / 16}rem`,
      }}
    >
      <AppImage source="assets/icons/user_id.png" width={(height * 14) / 16} height={(height * 14) / 16} />
      {publicId}
    </span>
  </AppButton>
)
