/*
 * Shows a letter about a relation as a dialog and runs the action behind the tapped button. The
 * controller keeps what is shown in a reactive value, which the view draws from and which a
 * message from the hub can replace. Answers can come from here or from outside, and two flags
 * settle which of them may close the dialog: the message handler and `act` both end in
 * `closeAnswered`, which closes only if an answer has been reported and none is being sent.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { LetterStatus, RelationLetter } from '../../models/relationLetters'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { findRelationType, findRing } from '../intimacy/relationTypes'
import type { LetterAction } from './letterContent'
import type { LetterOpening } from './openLetters'

// Colours of the three kinds of letters: background, text and the button that agrees.
const PAPERS = {
  cp: { sheet: 'linear-gradient(#ffe3f1, #fff 70%)', ink: '#a8326f', yes: '#e8559c' },
  normal: { sheet: 'linear-gradient(#e2e8ff, #fff 70%)', ink: '#4150b8', yes: '#5a6cf0' },
  bad: { sheet: 'linear-gradient(#dfe1e8, #fff 70%)', ink: '#4f5161', yes: '#4f5161' },
}

/**
 * An open letter. If the other answers meanwhile, or it runs out, it shows that; if the person has answered it in
 * another window, it closes.
 */
class OpenLetter extends Controller {
  /**
   * The view reads this value and not `dialog.arguments`, so that a changed letter is drawn in
   * place of the first.
   */
  readonly opening = reactive(this.dialog.arguments)
  private isAnswering = false
  private isAnswered = false

  constructor(readonly dialog: Layer<LetterOpening>) {
    super()
    const { recordId } = dialog.arguments
    // Without a record id no message could be matched to this letter, so nothing is registered and
    // it stays as it was opened.
    if (!recordId) return
    const cmds = ['intimacy_relation_invite', 'intimacy_relation_destroy']
    this.own(
      find('ImMessageHub').register({
        cmds,
        // News about other records is passed over, and so is a letter that is still waiting, as
        // nothing has been decided then.
        onMessageModified: (_, { data }) => {
          const letter = RelationLetter.fromJson(data as object)
          if (letter.recordId !== recordId || letter.status === LetterStatus.waiting) return
          // `changed` turns the new status into another opening to show, for example one that says
          // the letter has expired. If it is absent or gives nothing, the letter counts as
          // answered. It is taken from the first arguments, even after `opening` has been
          // replaced.
          const changed = dialog.arguments.changed?.(letter)
          if (changed) return void (this.opening.value = changed)
          // The flag is set even if the dialog can't close yet: `act` looks at it again when its
          // own action is done.
          this.isAnswered = true
          this.closeAnswered()
        },
      }),
    )
  }

  // An answer that is being sent from here closes the letter itself.
  private closeAnswered() {
    if (this.isAnswered && !this.isAnswering) this.dialog.close()
  }

  /**
   * The action is looked up in the opening shown at the moment of the tap, so after a change the
   * new buttons run the new actions. A name without an action just closes the dialog.
   */
  act = async (name: LetterAction) => {
    const { [name]: run } = this.opening.peek().actions ?? {}
    if (!run) return this.dialog.close()
    // Raised before the action starts, because the message about one's own answer can arrive while
    // it still runs and would close the dialog under it. The call of `closeAnswered` afterwards
    // makes up for that. If no such message came, it does nothing, and closing is left to the
    // action.
    this.isAnswering = true
    await run(this.dialog)
    this.isAnswering = false
    this.closeAnswered()
  }
}

/** The dialog for all letters about a relation: to ask for one, to refuse it or to end it. */
export default screen(
  (dialog: Layer<LetterOpening>) => new OpenLetter(dialog),
  (letter) => <RelationLetterView letter={letter} />,
)

/**
 * Asks for just three fields, so that the person's own info and the other user both fit. For null
 * the name stays empty.
 */
const Somebody = ({ user }: { user: { userId: number; avatar: string; nickname: string } | null }) => (
  <div class="flex min-w-0 flex-col items-center">
    <UserAvatar user={user} size={58} borderWidth={1} onTap={null} />
    <p dir="auto" class="mt-7 max-w-full truncate text-12 font-medium">
      {user?.nickname}
    </p>
  </div>
)

function RelationLetterView({ letter: { dialog, opening, act } }: { letter: OpenLetter }) {
  // A letter without a `propId` looks for ring 0, and the picture is drawn only if `findRing`
  // returns something. `joinedAs` is the id of a relation type: with it both people appear with
  // the relation's icon between them, without it or with 0 only the other one does.
  const { content, user, propId = 0, joinedAs, note } = opening.value
  const { sheet, ink, yes } = PAPERS[content.paper]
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
            <AppImage class="mt-8" source={findRelationType(joinedAs)?.icon} width={48} height={48} />
            <Somebody user={user} />
          </div>
        ) : (
          <Somebody user={user} />
        )}
        <p class="mt-16 text-12 text-[#64646f]">{content.sentence}</p>
        <h2 class="mt-6 text-24 font-semibold" style={{ color: ink }}>
          {content.title}
        </h2>
        <p class="scroll-area fades-below mt-16 max-h-120 min-h-48 w-full text-start text-14 leading-24 own-direction wrap-anywhere">
          {content.text}
        </p>
        {ring && <AppImage source={ring.icon} width={120} height={120} />}
        <div class="mt-20 flex w-full justify-center gap-12 text-16 font-medium">
          {content.buttons.map(([name, words]) => (
            <AppButton
              key={name}
              class={`h-48 rounded-24 px-16 ${name === 'refuse' ? 'w-110 border border-current' : 'flex-1'}`}
              onTap={() => act(name)}
            >
              {name !== 'refuse' && (
                <span
                  class="absolute inset-0 -z-1 rounded-24"
                  style={{ background: name === 'close' ? '#10101a14' : yes }}
                />
              )}
              <span class={name === 'agree' || name === 'nook' ? 'text-white' : ''}>{words}</span>
            </AppButton>
          ))}
        </div>
      </section>
      {note && <p class="rounded-16 bg-page/70 px-12 py-4 text-center text-12 text-white/80">{note}</p>}
    </div>
  )
}
