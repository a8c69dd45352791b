/*
 * Draws a person's page from its controller: photos at the back, then a top bar and a scrolling
 * column with head, introduction, tabs and sections, and for others a bar with follow and chat. A
 * link without a valid id gets an empty page, and a failed load a status that can be tapped.
 * Pulling and scrolling write styles straight to the elements, while the rest follows the
 * controller's signals.
 */
import './personal.css'
import { useRef } from 'preact/hooks'
import { Controller } from '../../core/Controller'
import { cappedCount } from '../../core/cappedCount'
import type { Layer } from '../../core/layers'
import { routeUserId } from '../../core/routeIdArgument'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import { FollowButton } from '../../relation/FollowButton'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { BackButton } from '../../ui/AppNavBar'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { ProfileTabPages } from '../ProfileTabPages'
import { profileSections } from '../profileSections'
import { PersonalPageController } from './PersonalPageController'
import { PersonHead } from './PersonHead'
import { PhotoStage } from './PhotoStage'
import { ShortIntroBoard } from './ShortIntroBoard'

/** For a link without a valid user id: there is nothing to load. */
class Nobody extends Controller {}

/**
 * The check for an id belongs here: `PersonalPageController` takes the result of `routeUserId` as
 * present without testing it again.
 */
export default screen(
  (page: Layer): PersonalPageController | Nobody =>
    routeUserId(page) ? new PersonalPageController(page) : new Nobody(),
  (person) => (person instanceof PersonalPageController ? <PersonalPage person={person} /> : <NobodysPage />),
)

const NobodysPage = () => (
  <Page>
    <StatusView kind="empty" />
  </Page>
)

/**
 * Handed to the section pages as the height pinned above them, so it has to agree with the height
 * of the sticky `Tabs`.
 */
const TAB_BAR_HEIGHT = 48

function PersonalPage({ person }: { person: PersonalPageController }) {
  // The controller sets this only while nothing is known of the person, so a failed refresh leaves
  // a filled page standing. `load` clears it before it asks, so a tap on the status brings
  // `Person` back during the request.
  const failure = person.failure.value
  if (!failure) return <Person person={person} />
  return (
    <Page>
      <StatusView kind={failureKind(failure)} text={failure.errorMessage} onTap={person.load} />
    </Page>
  )
}

function Person({ person }: { person: PersonalPageController }) {
  const page = useRef<HTMLDivElement>(null)
  const photos = useRef<HTMLDivElement>(null)
  // Hidden until then: what stands above them may still grow and would push them down.
  const sections = person.hasLoaded.value ? 'transition-opacity' : 'opacity-0'
  // Set on the element rather than kept in a signal, so that a pull does not draw the whole page
  // again with each step.
  const stretchPhotos = (pulled: number) => page.current!.style.setProperty('--pulled', String(pulled))
  // Scrolls of the lists inside arrive here too, so the class picks out the page's own area. The
  // photos fade over 240 pixels: at 60 the opacity is 0.75, at 120 it is 0.5. Further down the
  // value turns negative, which CSS treats as 0.
  const darkenPhotos = ({ target }: Event) => {
    const area = target as HTMLElement
    if (area.matches('.personal-scroll')) photos.current!.style.opacity = String(1 - area.scrollTop / 240)
  }
  return (
    // Capturing: once the lists inside have moved their rows, reading the position would cost a new layout.
    <div ref={page} class="personal-page relative flex h-full flex-col" onScrollCapture={darkenPhotos}>
      <PhotoStage ref={photos} photos={person.photos} />
      <TopBar person={person} />
      {!person.hasLoaded.value && (
        <div class="absolute inset-x-0 top-3/5">
          <StatusView kind="loading" compact />
        </div>
      )}
      <AppRefreshView class="personal-scroll" onRefresh={person.refresh} onPull={stretchPhotos}>
        <PersonHead person={person} />
        <ShortIntroBoard person={person} />
        <Tabs person={person} class={sections} />
        <div class={`${sections} shrink-0 bg-page ${person.isOwn ? '' : 'pb-72'}`}>
          {person.showsSections.value && <ProfileTabPages profile={person.sections} pinnedHeight={TAB_BAR_HEIGHT} />}
        </div>
      </AppRefreshView>
      {!person.isOwn && <BottomBar person={person} />}
      {person.gifts && <GiftLayersSlot host={person.gifts} />}
    </div>
  )
}

const TopBar = ({ person }: { person: PersonalPageController }) => {
  // Null for a system account or while the person is unknown, and then there is no button. On the
  // own page it leads to editing.
  const openMore = person.openMoreActions.value
  return (
    <header class="relative shrink-0 pt-safe">
      <div class="flex h-56 items-center justify-between px-6">
        <BackButton />
        {openMore && <ImageButton source="assets/icons/nav_more.png" label={tr('更多')} onTap={openMore} />}
      </div>
    </header>
  )
}

/**
 * `look` carries the class that hides the bar until the page has loaded; it keeps its room
 * meanwhile.
 */
const Tabs = ({ person, class: look }: { person: PersonalPageController; class: string }) => {
  const counts = person.counts.value
  // In the order of `profileSections`, because `note` looks a count up by the index of its tab. A
  // count that is 0 or not yet known shows no note.
  const numbers = [counts?.momentCnt, counts?.guardianCnt, counts?.intimateRelationCnt]
  return (
    <div class={`sticky top-0 z-1 shrink-0 bg-page ${look}`}>
      <WaveTabBar
        tabs={person.sections.tabs}
        labels={profileSections.map(({ label }) => tr(label))}
        size={20}
        align="fill"
        indicator="assets/images/common/tab_indicator_line.png"
        note={(at) =>
          numbers[at] ? (
            <span class="font-number text-12 font-normal text-white/60">{cappedCount(numbers[at])}</span>
          ) : null
        }
      />
    </div>
  )
}

/**
 * The footer lets touches through, so that the list under its gradient can still be scrolled; each
 * button takes them back for itself. The follow button is made invisible rather than left out, so
 * that the chat button does not shift when it appears. The sections have extra padding at their
 * end for this bar.
 */
const BottomBar = ({ person }: { person: PersonalPageController }) => (
  <footer class="pointer-events-none absolute inset-x-0 bottom-0 flex justify-center gap-[calc(16*var(--scale))] bg-linear-to-b from-page/0 via-page/70 via-26% to-page pt-40 pb-safe">
    <FollowButton
      userId={person.userId}
      class={`pointer-events-auto h-48 w-scaled-104 rounded-16 text-[length:calc(16*var(--scale))] large:text-[6cqw] ${person.isTold.value ? '' : 'invisible'}`}
    />
    <AppButton
      class="pointer-events-auto h-48 w-scaled-215 gap-6 rounded-16 bg-accent text-16 font-semibold"
      onTap={person.chat}
    >
      <AppImage source="assets/images/personal/btn_chat.png" width={18} height={18} />
      {tr('聊一聊')}
    </AppButton>
  </footer>
)
