/*
 * Draws the page on which the own album is edited. The grid appears once the saved album has been
 * loaded, but it shows the controller's working copy, since edits exist only there until they are
 * saved. Taps and drags go straight to the controller, and what it offers as null takes away the
 * tile for adding or the tap of the save button.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { UserPhotoModel } from '../../models/user'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { LoadableView } from '../../ui/LoadableView'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { ReorderableGrid } from '../../ui/reorder/ReorderableGrid'
import { AlbumController } from './AlbumController'

export default screen(
  (page: Layer) => new AlbumController(page),
  (album) => <AlbumPage album={album} />,
)

const AlbumPage = ({ album }: { album: AlbumController }) => (
  <Page
    title={tr('我的相册')}
    actions={
      <AppButton class="h-40 px-10 text-14 text-accent disabled:opacity-50" onTap={album.save.value}>
        {tr('保存')}
      </AppButton>
    }
  >
    <LoadableView of={album.saved}>{() => <Photos album={album} />}</LoadableView>
  </Page>
)

function Photos({ album }: { album: AlbumController }) {
  // Null in a full album, and then the grid gets no first tile. Removing a photo brings it back.
  const add = album.add.value
  return (
    <div class="p-20">
      <ReorderableGrid
        first={
          add && (
            <ImageButton
              source="assets/icons/add.png"
              label={tr('添加')}
              class="aspect-square rounded-12 bg-white/10"
              imageSize={32}
              imageColor="rgb(255 255 255 / 60%)"
              onTap={add}
            />
          )
        }
        onMove={album.move}
      >
        {album.photos.value.map((photo, at) => (
          <Photo key={photo} album={album} photo={photo} name={`${tr('照片')} ${at + 1}`} />
        ))}
      </ReorderableGrid>
      <p class="mt-20 text-center text-12 text-white/60">{tr('长按可拖动排序')}</p>
    </div>
  )
}

/**
 * The two small buttons lie beside the large one and not inside it, so deleting or cropping does
 * not open the preview as well. The data-hero value is the address that preview also passes on as
 * the tag of this picture.
 */
const Photo = ({ album, photo, name }: { album: AlbumController; photo: UserPhotoModel; name: string }) => (
  <div class="relative aspect-square overflow-hidden rounded-12 bg-white/5" data-hero={photo.url}>
    <AppButton class="size-full" label={name} onTap={() => album.preview(photo)}>
      <AppImage source={photo.url} width={108} height={108} class="size-full!" />
    </AppButton>
    <div class="absolute top-0 right-0">
      <ImageButton
        source="assets/icons/close_small_circle.png"
        label={tr('删除')}
        class="size-36"
        imageSize={20}
        onTap={() => album.remove(photo)}
      />
    </div>
    <div class="absolute right-0 bottom-0">
      <ImageButton
        source="assets/icons/clip_small_circle.png"
        label={tr('裁切')}
        class="size-36"
        imageSize={20}
        onTap={() => album.crop(photo)}
      />
    </div>
  </div>
)
