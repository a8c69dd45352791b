/*
 * Draws a bottom sheet that asks for one text. The caller's options travel with the layer, an
 * InputSheetController is made from that layer, and the frame, the header and the text box work on
 * this one controller. What is typed goes through its text, and both the standard button on the
 * right and Enter run its current confirm action. Options can replace the whole header or just one
 * of its buttons with views that are handed the same controller.
 */
import { atHand, screen } from '../../core/Slot'
import { weightedTextLength } from '../../core/textLength'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { keepKeyboardOpen } from '../input/keyboard'
import { SpinningIconButton } from '../input/SpinningIconButton'
import { BareTextArea, TextCount } from '../input/TextArea'
import { TextField } from '../input/TextField'
import { BottomSheetFrame } from './BottomSheetFrame'
import { InputSheetController, type InputSheetOptions } from './InputSheetController'
import { openSheet } from './open'

/**
 * Made once for the module: what differs from one opening to the next arrives with the layer.
 */
const inputSheet = atHand(
  screen(
    (sheet: ConstructorParameters<typeof InputSheetController>[0]) => new InputSheetController(sheet),
    (input) => <InputSheet input={input} />,
  ),
)

/** Asks for one text and settles with it, or with undefined when the sheet was closed without one. */
export const showInputSheet = (options: InputSheetOptions) =>
  openSheet('/input_sheet', inputSheet, options, { outlivesPage: options.outlivesPage })

/**
 * The sheet is isolated so that a background layer at a negative z-index goes behind the content
 * but not behind the sheet itself. A custom header may leave out the title, so it is kept as a
 * hidden heading ahead of it, where useDialogName finds it first.
 */
function InputSheet({ input }: { input: InputSheetController }) {
  const { title, headerView, extraView, backgroundColor = '#1d1525', backgroundLayer } = input.options
  return (
    <BottomSheetFrame
      background={backgroundColor}
      hasHandle={!headerView}
      class="relative isolate max-h-[calc(100cqh-clamp(20px,100cqh-240px,100px))]"
    >
      {backgroundLayer && <div class="absolute inset-x-0 top-0 -z-1">{backgroundLayer}</div>}
      <div onMouseDown={keepKeyboardOpen}>
        {headerView && <h2 class="sr-only">{title}</h2>}
        {headerView ? headerView(input) : <Header input={input} />}
        <TextBox input={input} />
        {extraView && <div class="mt-16">{extraView(input)}</div>}
      </div>
    </BottomSheetFrame>
  )
}

/**
 * The side columns never get narrower than their buttons, so a long title wraps instead. Reading
 * confirm.value while drawing redraws the header when the action changes.
 */
function Header({ input }: { input: InputSheetController }) {
  const { title, cancelView, confirmView } = input.options
  return (
    <header class="grid min-h-60 grid-cols-[minmax(max-content,1fr)_minmax(0,auto)_minmax(max-content,1fr)] items-center gap-8 px-20 text-16">
      <div class="justify-self-start">
        {cancelView ? (
          cancelView(input)
        ) : (
          <AppButton class="h-40 text-soft" onTap={input.cancel}>
            {tr('取消')}
          </AppButton>
        )}
      </div>
      <h2 class="text-center font-semibold whitespace-pre-line">{title}</h2>
      <div class="justify-self-end">
        {confirmView ? (
          confirmView(input)
        ) : (
          <AppButton class="h-40 font-medium text-accent" onTap={input.confirm.value}>
            {tr('完成')}
          </AppButton>
        )}
      </div>
    </header>
  )
}

function TextBox({ input }: { input: InputSheetController }) {
  const { maxLength, multiline, hint, title } = input.options
  // Looks the action up when Enter is pressed, without subscribing the text box to it; if there is
  // none, nothing happens.
  const confirm = () => void input.confirm.peek()?.()
  const field = {
    value: input.text,
    placeholder: hint,
    label: hint || (typeof title === 'string' ? title : ''),
    autoFocus: true,
    onEnter: confirm,
  }
  // The count rounds down, the box rounds its own limit up: 15 gives 7 here, and a limit of 15
  // gives 8 there. The box must set its maxLength after spreading this, or the count's would win.
  const counted = { value: input.text, maxLength: Math.floor(maxLength / 2), lengthOf: weightedTextLength }
  return (
    <div class="mx-20 my-12 flex flex-col gap-8">
      <div class={`flex items-center rounded-24 bg-[#2e2836] pl-20 text-16 ${input.roll ? '' : 'pr-20'}`}>
        {multiline ? (
          <BareTextArea
            {...field}
            {...counted}
            maxLength={Math.ceil(input.limit / 2)}
            isGrowing
            class="my-12 max-h-144 min-h-72 min-w-0 flex-1 leading-24 placeholder:text-[#999]"
          />
        ) : (
          <TextField {...field} limit={input.limit} class="h-48 flex-1 placeholder:text-[#999]" />
        )}
        {input.roll && (
          <SpinningIconButton
            source="assets/icons/random.png"
            label={tr('帮我想想')}
            size={20}
            durationMs={800}
            onTap={input.roll}
          />
        )}
      </div>
      {multiline && <TextCount {...counted} />}
    </div>
  )
}
