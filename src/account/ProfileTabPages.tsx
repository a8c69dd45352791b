import { SlotView } from '../ui/layers/SlotView'
import { TabPageView } from '../ui/tabs/TabPageView'
import type { ProfileTabs } from './ProfileTabs'

/** The sections side by side. They scroll with the page, up to the tab bar, which is `pinnedHeight` high. */
export const ProfileTabPages = ({ profile, pinnedHeight }: { profile: ProfileTabs; pinnedHeight: number }) => (
  <TabPageView tabs={profile.tabs} pinnedHeight={pinnedHeight}>
    {profile.slots.map((slot, at) => (
      <Section key={at} slot={slot} />
    ))}
  </TabPageView>
)

const Section = ({ slot }: { slot: ProfileTabs['slots'][number] }) => slot.value && <SlotView slot={slot.value} />
