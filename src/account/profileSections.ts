import type { Controller } from '../core/Controller'
import type { Load } from '../core/Slot'
import type { AppText } from '../core/translations'

/**
 * The tabs under a person's header, in their order; `ProfileTabs` keeps them for one page.
 * Links name them: `/personal?id=5&subpage=guard`.
 */
export const profileSections: readonly { name: string; label: AppText; load: LoadSection }[] = [
  { name: 'updates', label: '动态', load: () => import('../moment/timeline/UserMomentsView') },
  // Who guards them, over the wall of their gifts.
  { name: 'guard', label: '守护', load: () => import('../gift/wall/GiftWallSection') },
  { name: 'relation', label: '关系', load: () => import('../relation/section/RelationSection') },
]

/** Whose page a section stands on. */
export interface ProfileSectionInput {
  userId: number
  /** The signed-in user looks at their own page. */
  isOwn: boolean
  /** Opens the page's gift panel for them; `enterType` says what was tapped, for the statistics. Null on the own page. */
  openGiftPanel: ((enterType?: string) => void) | null
}

/**
 * What stands under a tab of a person's page. It is as high as it likes and never scrolls itself: the whole page
 * scrolls, so a long list is a `PagedListSection`.
 */
export interface ProfileSection extends Controller {
  /** Called when the page is pulled down to refresh. */
  reload?(): Promise<unknown>
}

type LoadSection = Load<ProfileSectionInput, ProfileSection>
