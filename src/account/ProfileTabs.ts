import { Controller } from '../core/Controller'
import { effect, reactive, untracked } from '../core/reactive'
import { Slot } from '../core/Slot'
import { TabController } from '../ui/tabs/TabController'
import { type ProfileSection, type ProfileSectionInput, profileSections } from './profileSections'

/** The sections under a person's header. One is made when its tab first comes near, and then stays. */
export class ProfileTabs extends Controller {
  readonly tabs = this.own(new TabController(this.first))
  readonly slots = profileSections.map(() => reactive<Slot<ProfileSection, ProfileSectionInput> | null>(null))

  constructor(
    readonly owner: ProfileSectionInput,
    /** Called with the label of the section that comes into view. */
    private onShown: (label: string) => void,
    private first = 0,
  ) {
    super()
    const { index, position } = this.tabs
    this.own(effect(() => void [Math.floor(position.value), Math.ceil(position.value)].map(this.slotAt)))
    let before = this.first
    this.own(
      effect(() => {
        if (index.value !== before) untracked(this.notifyShown)
        before = index.value
      }),
    )
  }

  /** Call when the page comes into view: tells `onShown` which section is seen. */
  notifyShown = () => this.onShown(profileSections[this.tabs.index.peek()]!.label)

  /** Loads the visible section again. */
  reload = async () => {
    await (await this.slotAt(this.tabs.index.peek()).ready)?.reload?.()
  }

  private openSlot = (at: number) =>
    this.own(this.tabs.openOn(at, () => new Slot(profileSections[at]!.load, this.owner)))

  private slotAt = (at: number) => {
    const place = this.slots[at]!
    return (place.value = place.peek() ?? untracked(() => this.openSlot(at)))
  }
}
