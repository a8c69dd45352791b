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

/** The photos at the head of somebody's page: their album or, without one, their avatar. */
export class PersonPhotos extends Carousel<string> {
  constructor(
    private user: ReadonlySignal<UserInfoModel | null>,
    private seen: SeenPerson,
    isSeen: () => boolean,
  ) {
    super(
      computed(() => {
        if (seen.album.value?.length) return seen.album.value.map((photo) => photo.url)
        // Before the album has loaded, the avatar would show for a moment in its place.
        const avatar = seen.hasLoaded.value && user.value?.avatar
        return avatar ? [avatar] : []
      }),
      { isSeen },
    )
  }

  /** Without an album the avatar is shown, blurred. */
  readonly isAvatarOnly = computed(() => !this.seen.album.value?.length)

  /** The preview looks for these tags: its large pictures grow out of the small ones. */
  tagOf = (at: number) => `personal_photo_${this.user.peek()?.userId}_${at}`
  get avatarTag() {
    return `personal_avatar_${this.user.peek()?.userId}`
  }

  open = () => {
    const images = this.items.peek()
    if (images.length === 0) return
    const heroTags = images.map((_, at) => this.tagOf(at))
    openPreview({ images, heroTags, initialIndex: this.index.peek(), onLongPress: this.offerReport })
  }

  openAvatar = () => {
    const { avatar } = this.user.peek() ?? {}
    if (avatar) openPreview({ images: [avatar], heroTags: [this.avatarTag] })
  }

  /** The avatar is reported with its person, not as a photo. */
  private offerReport = (at: number) => {
    const photo = this.seen.album.peek()?.[at]
    const id = photo?.url === this.user.peek()?.avatar ? null : photo?.id
    if (id) void showMoreOptionsSheet({ onReport: () => navigateTo(reportRoute('photo', id)) })
  }
}
