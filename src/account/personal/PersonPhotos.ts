import { navigateTo } from '../../core/navigation'
import { computed, type ReadonlySignal } from '../../core/reactive'
import type { UserInfoModel, UserPhotoModel } from '../../models/user'
import { showMoreOptionsSheet } from '../../ui/layers/showMoreOptionsSheet'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { reportRoute } from '../letters/reportRoute'
import { PhotoCarousel } from './PhotoCarousel'

const openPreview = (preview: ImagePreviewArguments) =>
  void navigateTo('/imagesPreview', { arguments: { hideIndicator: true, ...preview } })

/** The photos at the head of somebody's page: their album or, without one, their face. */
export class PersonPhotos extends PhotoCarousel {
  constructor(
    private user: ReadonlySignal<UserInfoModel | null>,
    private album: ReadonlySignal<readonly UserPhotoModel[] | null>,
    isSeen: () => boolean,
  ) {
    const faceOf = (person: UserInfoModel | null) => (person?.avatar ? [person.avatar] : [])
    super(
      computed(() => (album.value?.length ? album.value.map((photo) => photo.url) : faceOf(user.value))),
      isSeen,
    )
  }

  /** By these the large pictures find the small ones they grow out of. */
  tagOf = (at: number) => `personal_photo_${this.user.peek()?.userId}_${at}`
  get faceTag() {
    return `personal_avatar_${this.user.peek()?.userId}`
  }

  open = () => {
    const images = this.urls.peek()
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
    const photo = this.album.peek()?.[at]
    const id = photo?.url === this.user.peek()?.avatar ? null : photo?.id
    if (id) void showMoreOptionsSheet({ onReport: () => navigateTo(reportRoute('photo', id)) })
  }
}
