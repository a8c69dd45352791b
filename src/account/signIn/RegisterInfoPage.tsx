/*
 * Draws the registration form: gender, nickname, birthday, and a foot with the button that sends
 * them. The parts share one `RegisterInfoController`; they read its values while drawing and call
 * its methods on a tap, and keep no state of their own. Sizes hang on two CSS variables that the
 * page sets for the parts inside it.
 */
import type { ComponentChildren } from 'preact'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { deviceLanguage } from '../../core/translations/language'
import { ImageButton } from '../../ui/AppButton'
import { keyboardHeight } from '../../ui/input/keyboard'
import { SpinningIconButton } from '../../ui/input/SpinningIconButton'
import { TextField } from '../../ui/input/TextField'
import { Page } from '../../ui/Page'
import { AppImage } from '../../ui/picture/AppImage'
import { Gender } from './gender'
import { RegisterInfoController } from './RegisterInfoController'

export default screen(
  () => new RegisterInfoController(),
  (register) => <RegisterInfoPage register={register} />,
)

/**
 * The names are keys for `tr`, translated only when the choice is drawn. `Gender.none` has no
 * entry, so nobody can go back to it.
 */
const GENDERS = [
  { value: Gender.female, name: '女生', color: 'var(--color-female)', picture: 'assets/icons/login_female.png' },
  { value: Gender.male, name: '男生', color: 'var(--color-male)', picture: 'assets/icons/login_male.png' },
] as const

// On a short phone everything moves together (`--air`). What is still too long scrolls, and the button with it:
// nobody passes by a question that they have not seen.
const RegisterInfoPage = ({ register }: { register: RegisterInfoController }) => (
  <Page>
    <div class="flex flex-col gap-(--air) px-32 pt-[calc(1.25*var(--air))] pb-(--air) [--air:clamp(14px,7.4cqh-28px,32px)] [--box:calc(48px+var(--air)/2)]">
      <h2 class="text-32 font-semibold">{tr('丰富你的信息吧')}</h2>
      <Question title={tr('你的性别是')}>
        <GenderChoice register={register} />
      </Question>
      <Question title={tr('你的名字是')}>
        <div class="flex h-(--box) items-center rounded-32 bg-white/10 pr-12 pl-24">
          <TextField
            value={register.nickname}
            shape={register.limitNickname}
            placeholder={tr('你叫什么呀')}
            class="flex-1 font-number text-14 font-semibold placeholder:text-16 placeholder:text-white/60"
          />
          <SpinningIconButton
            source="assets/icons/random.png"
            label={tr('换一个名字')}
            onTap={register.fillRandomNickname}
          />
        </div>
      </Question>
      <Question title={tr('你的生日是')}>
        <Birthday register={register} />
      </Question>
    </div>
    <Foot register={register} />
  </Page>
)

/**
 * A section with a small heading; the box under it is up to the caller.
 */
const Question = ({ title, children }: { title: string; children: ComponentChildren }) => (
  <section>
    <h3 class="mb-12 font-number text-12 font-semibold text-white/60">{title}</h3>
    {children}
  </section>
)

/**
 * The height `--box` comes from the page: 48px plus half of `--air`. In a container 700px high,
 * `--air` is 51.8px less 28px, so 23.8px, and the box is 59.9px high.
 */
const GenderChoice = ({ register }: { register: RegisterInfoController }) => (
  <div class="flex gap-12" role="radiogroup">
    {GENDERS.map(({ value, name, color, picture }) => {
      const isPicked = register.gender.value === value
      // The border is always 2px wide and merely transparent when not picked, so that picking
      // moves nothing. The picture is as large as the box unless the width is short: at 320px,
      // 24cqw less 26px leaves 50.8px.
      return (
        <button
          type="button"
          key={value}
          role="radio"
          aria-checked={isPicked}
          class={`flex h-(--box) flex-1 items-center rounded-32 border-2 bg-white/10 px-6 text-14 ${isPicked ? 'font-semibold' : 'text-white/60'}`}
          style={{ borderColor: isPicked ? color : 'transparent', color: isPicked ? color : undefined }}
          onClick={() => register.selectGender(value)}
        >
          <AppImage source={picture} class="size-[min(var(--box),24cqw-26px)]" />
          <span class="flex-1">{tr(name)}</span>
        </button>
      )
    })}
  </div>
)

/**
 * The whole row is one button that opens the date picker; the parts can't be changed one by one.
 */
function Birthday({ register }: { register: RegisterInfoController }) {
  const date = register.birthday.value
  // Year, month and day are formatted apart, each with its unit, so that the numbers can stand out
  // from the words. For a day in March an English device gets "Mar" in the middle, other languages
  // the number of the month.
  const parts = [
    [date.getFullYear(), '年'],
    [monthText(date), '月'],
    [formatEpochMillis(date.getTime(), 'dd'), '日'],
  ] as const
  return (
    <button
      type="button"
      class="flex h-(--box) w-full items-center justify-evenly rounded-32 bg-white/10"
      onClick={register.pickBirthday}
    >
      {parts.map(([number, unit]) => (
        <span key={unit} class="text-14">
          <b class="mr-4 font-number text-20 font-semibold">{number}</b>
          {tr(unit)}
        </span>
      ))}
    </button>
  )
}

// Without the word for "month" beside it, a number could be read as the day.
const monthText = (date: Date) =>
  deviceLanguage() === 'en'
    ? date.toLocaleDateString('en', { month: 'short' })
    : formatEpochMillis(date.getTime(), 'MM')

function Foot({ register }: { register: RegisterInfoController }) {
  // Null while an answer is missing or the birthday is not an adult's. Both the grey picture and
  // the dead tap follow from this one value.
  const submit = register.submit.value
  // It would cover the name that is being written.
  if (keyboardHeight.value > 0) return null
  // The button lies over the picture at a fixed distance from its top. `mt-auto` pushes the foot
  // to the bottom when there is room, and `shrink-0` keeps it from being squeezed when there is
  // not.
  return (
    <div class="relative mt-auto shrink-0">
      <AppImage source="assets/images/gender_bottom.png" class="w-full" />
      <div class="absolute inset-x-0 top-35 grid place-items-center">
        <ImageButton
          source={submit ? 'assets/icons/register_next.png' : 'assets/icons/login_next_disable.png'}
          label={tr('下一步')}
          imageSize={82}
          onTap={submit}
        />
      </div>
    </div>
  )
}
