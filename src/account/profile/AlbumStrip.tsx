import { tr } from '../../core/translations'
import type { UserPhotoModel } from '../../models/user'
import type { Loadable } from '../../net/loadable'
import { OpenRow } from '../../ui/list/OpenRow'
import { AppImage } from '../../ui/picture/AppImage'
import { SettingsRow } from '../settings/SettingsRow'
import { ALBUM_SIZE } from './profileApi'

/** A row with the own photos in small. A tap anywhere opens the album. */
export const AlbumStrip = ({ album, onTap }: { album: Loadable<readonly UserPhotoModel[]>; onTap: () => unknown }) => (
  <section>
    <SettingsRow label={tr('封面图片')} hasArrow onTap={onTap}>
      <span class="ml-16 truncate font-number text-14 text-white/60">
        {album.value ? `${album.value.length}/${ALBUM_SIZE}` : album.failure.value?.errorMessage}
      </span>
    </SettingsRow>
    <OpenRow class="transition-opacity active:opacity-70" onOpen={onTap}>
      <div class="scroll-row -mx-20 flex h-64 gap-12 px-20 pb-16" tabIndex={0}>
        {album.value && album.value.length < ALBUM_SIZE && (
          <span class="grid size-48 shrink-0 place-items-center rounded-12 bg-muted/20">
            <AppImage source="assets/icons/add_image.png" width={14} height={14} />
          </span>
        )}
        {album.value?.map((photo) => (
          <AppImage key={photo} source={photo.url} width={48} height={48} class="shrink-0 rounded-12 bg-white/5" />
        ))}
      </div>
    </OpenRow>
  </section>
)
