/*
 * Draws an announcement as a card below its own time, with an optional banner, a title, a text
 * and, if there is a link, a row that invites the reader to open it. The same properties are
 * reported when the link is shown and when it is tapped. Without a link nothing is reported, and a
 * tap has no effect.
 */
import { useEffect } from 'preact/hooks'
import { trackActivityEntryShownOnce } from '../../core/activityExposure'
import { formatRelativeTime } from '../../core/formatRelativeTime'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { SystemNotice } from '../../models/systemNotice'
import { OpenRow, RowLink } from '../../ui/list/OpenRow'
import { AppImage } from '../../ui/picture/AppImage'
import { customItem, type MessageProps } from './MessageItemBuilder'

/** Under this name its links count as shown: each once, until `resetActivityExposure`. */
export const SYSTEM_NOTICE_PLACE = 'systemNotice'

/**
 * Used when a notice brings no height of its own; it grows with `--scale`.
 */
const BANNER_HEIGHT = 73

/** An announcement to everybody, with a picture and a link. */
export const systemNoticeItem = customItem('system_notice', {
  isAlone: true,
  hasOwnTime: true,
  Look: SystemNoticeCard,
})

function SystemNoticeCard({ message, data: notice }: MessageProps<SystemNotice>) {
  const link = notice.jumpLink
  const seen = { act_name: link, display_position: '系统通知', display_type: '消息' }
  // Depends on `link` alone: `seen` is a new object at each drawing, and as a dependency it would
  // run the effect every time.
  useEffect(() => {
    if (link) trackActivityEntryShownOnce(SYSTEM_NOTICE_PLACE, link, seen)
  }, [link])
  // Called only when there is a link; the check is in `onOpen` below. The tap is reported before
  // the link is handled.
  const open = () => {
    trackEvent('click_act_entry', seen)
    void find('JumpManager').handleLink(link)
  }
  return (
    <>
      <p class="pb-12 text-center text-12 text-white/60">{formatRelativeTime(message.time)}</p>
      <OpenRow class="overflow-hidden rounded-20 bg-white/10" onOpen={() => link && open()}>
        {notice.banner && <Banner {...notice} />}
        <div class={`px-16 pb-16 ${notice.banner ? 'pt-12' : 'pt-16'}`}>
          <h2 class="text-16 wrap-anywhere">{notice.title}</h2>
          <p class="mt-8 text-14 leading-normal wrap-anywhere whitespace-pre-wrap text-white/60">{notice.desc}</p>
          {link && (
            <p class="mt-12 flex items-center justify-between border-white/20 border-t pt-12 text-14 text-accent">
              <RowLink>{notice.jumpLinkDesc || tr('查看详情')}</RowLink>
              <AppImage source="assets/icons/nav_push.png" width={14} height={14} color="var(--color-accent)" />
            </p>
          )}
        </div>
      </OpenRow>
    </>
  )
}

/**
 * A height from the notice is taken in plain pixels, so 120 gives `120px` whatever the scale.
 * Missing or 0, it is replaced by the default times `--scale`.
 */
const Banner = ({ banner, bannerHeight }: SystemNotice) => (
  <div style={{ height: bannerHeight ? `${bannerHeight}px` : `calc(${BANNER_HEIGHT} * var(--scale))` }}>
    <AppImage class="size-full!" source={banner} width={335} />
  </div>
)
