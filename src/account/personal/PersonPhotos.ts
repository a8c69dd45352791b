import { navigateTo } from '../../core/navigation'
import { computed, type ReadonlySignal } from '../../core/reactive'
import type { UserInfoModel } from '../../models/user'
import { Carousel } from '../../ui/carousel/Carousel'
import { showMoreOptionsSheet } from '../../ui/layers/showMoreOptionsSheet'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { reportRoute } from '../feedback/reportRoute'
import type { SeenPerson } from './seenPerson'

const openPreview = (preview: ImagePreviewArguments) =>
  void navigateTo('/imagesPreview', { arguments: { hideIndicator: true, ...preview } })

/** The photos at the head of somebody's page: their album or, without one, their face. */
export class PersonPhotos extends Carousel<string> {
  constructor(
    private user: ReadonlySignal<UserInfoModel | null>,
    private seen: SeenPerson,
    isSeen: () => boolean,
  ) {
    super(
      computed(() => {
        if (seen.album.value?.length) return seen.album.value.map((photo) => photo.url)
        // It would show for a moment, until the album is there.
        const face = seen.isWhole.value && user.value?.avatar
        return face ? [face] : []
      }),
      { isSeen },
    )
  }

  /** Who has no photos stands before their own face, far away. */
  readonly isFaceAlone = computed(() => !this.seen.album.value?.length)

  /** By these the large pictures find the small ones they grow out of. */
  tagOf = (at: number) => `personal_photo_${this.user.peek()?.userId}_${at}`
  get faceTag() {
    return `personal_avatar_${this.user.peek()?.userId}`
  }

  open = () => {
    const images = this.items.peek()
    if (images.length === 0) return
    const heroTags = images.map((_, at) => this.tagOf(at))
    openPreview({ images, heroTags, initialIndex: this.index.peek(), onLongPress: this.offerReport })
  }

  openFace = () => {
    const { avatar } = this.user.peek() ?? {}
    if (avatar) openPreview({ images: [avatar], heroTags: [this.faceTag] })
  }

  /** A face is reported with its person, not as a photo. */
  private offerReport = (at: number) => {
    const photo = this.seen.album.peek()?.[at]
    const id = photo?.url === this.user.peek()?.avatar ? null : photo?.id
    if (id) void showMoreOptionsSheet({ onReport: () => navigateTo(reportRoute('photo', id)) })
  }
}
