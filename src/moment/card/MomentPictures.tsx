import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { MomentImageModel } from '../../models/moment'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { rowPictureBox, singlePictureBox } from './pictureBoxes'

interface Props {
  images: readonly MomentImageModel[]
  /** Tells these from the same pictures on another page: each flies from its own place. */
  tag: string
  /** How far a row runs into the margins of the page, so that it is cut by the edge: `-mx-20 px-20`. */
  rowClass: string
}

/** The pictures of a moment: one as large as it may be, several in a row. Their space is reserved before they load. */
export function MomentPictures({ images, tag, rowClass }: Props) {
  const heroTags = images.map((_, at) => `${tag}-${at}`)
  const open = (initialIndex: number) => {
    const opening: ImagePreviewArguments = { images: images.map(({ url }) => url), heroTags, initialIndex }
    void navigateTo('/imagesPreview', { arguments: opening })
  }
  const isRow = images.length > 1
  const pictures = images.map((image, at) => {
    const { width, height } = isRow ? rowPictureBox(image) : singlePictureBox(image)
    return (
      <AppButton key={at} class="max-w-full" label={tr('查看图片')} onTap={() => open(at)}>
        <span
          class="block max-w-full overflow-hidden rounded-16 bg-white/8"
          style={{ width: `${width}px`, aspectRatio: `${width} / ${height}` }}
          data-hero={heroTags[at]}
        >
          <AppImage class="size-full!" source={image.url} width={width} height={height} isLazy={isRow} />
        </span>
      </AppButton>
    )
  })
  return isRow ? <div class={`scroll-row flex gap-8 ${rowClass}`}>{pictures}</div> : pictures[0]
}
