import type { Layer } from '../../core/layers'
import { plainScreen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { findRing, findType } from '../intimacy/typeLook'
import type { LetterOpening } from './openLetters'

// One paper in three moods: its colour, the words on it, and the button that says yes.
const PAPERS = {
  cp: { sheet: 'linear-gradient(#ffe3f1, #fff 70%)', ink: '#a8326f', yes: '#e8559c' },
  normal: { sheet: 'linear-gradient(#e2e8ff, #fff 70%)', ink: '#4150b8', yes: '#5a6cf0' },
  bad: { sheet: 'linear-gradient(#dfe1e8, #fff 70%)', ink: '#4f5161', yes: '#4f5161' },
}

/** All letters between two people who are, want to be or no longer are more than friends. */
export default plainScreen((dialog: Layer<LetterOpening>) => <RelationLetterView dialog={dialog} />)

const Somebody = ({ user }: { user: { userId: number; avatar: string; nickname: string } | null }) => (
  <div class="flex min-w-0 flex-col items-center">
    <UserAvatar user={user} size={58} borderWidth={1} onTap={null} />
    <p class="mt-7 max-w-full truncate text-12 font-medium">{user?.nickname}</p>
  </div>
)

function RelationLetterView({ dialog }: { dialog: Layer<LetterOpening> }) {
  const { look, user, propId = 0, joinedAs, note, acts = {} } = dialog.arguments
  const { sheet, ink, yes } = PAPERS[look.paper]
  const ring = findRing(propId)
  return (
    <div class="flex w-[min(335px,90cqw)] flex-col items-center gap-16">
      <section
        class="relative flex w-full flex-col items-center rounded-24 px-24 pt-28 pb-24 text-center text-page"
        style={{ background: sheet }}
      >
        <span class="absolute top-8 right-8">
          <ImageButton
            source="assets/icons/close_simple.png"
            imageColor={ink}
            label={tr('关闭')}
            onTap={() => dialog.close()}
          />
        </span>
        {joinedAs ? (
          <div class="grid w-full grid-cols-[minmax(0,1fr)_48px_minmax(0,1fr)]">
            <Somebody user={find('UserStore').mineInfo.value} />
            <AppImage class="mt-8" source={findType(joinedAs)?.icon} width={48} height={48} />
            <Somebody user={user} />
          </div>
        ) : (
          <Somebody user={user} />
        )}
        <p class="mt-16 text-12 text-[#64646f]">{look.sentence}</p>
        <h2 class="mt-6 text-24 font-semibold" style={{ color: ink }}>
          {look.title}
        </h2>
        <p class="scroll-area fades-below mt-16 max-h-120 min-h-48 w-full text-start text-14 leading-24 wrap-anywhere">
          {look.text}
        </p>
        {ring && <AppImage source={ring.icon} width={120} height={120} />}
        <div class="mt-20 flex w-full justify-center gap-12 text-16 font-medium">
          {look.buttons.map(([act, words]) => (
            <AppButton
              key={act}
              class={`h-48 rounded-24 px-16 ${act === 'refuse' ? 'w-110 border border-current' : 'flex-1'}`}
              onTap={() => (acts[act] ? acts[act](dialog) : dialog.close())}
            >
              {act !== 'refuse' && (
                <span
                  class="absolute inset-0 -z-1 rounded-24"
                  style={{ background: act === 'close' ? '#10101a14' : yes }}
                />
              )}
              <span class={act === 'agree' || act === 'nook' ? 'text-white' : ''}>{words}</span>
            </AppButton>
          ))}
        </div>
      </section>
      {note && <p class="text-center text-12 text-white/60">{note}</p>}
    </div>
  )
}
