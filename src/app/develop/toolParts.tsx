/*
 * Supplies the section frame, the labelled field and the button from which the tool sections are
 * built. The parts keep no state: a field's text lives in the reactive that the caller passes, and
 * taps and Enter go to the caller's callbacks.
 */
import type { ComponentChildren } from 'preact'
import type { Reactive } from '../../core/reactive'
import { AppButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'

interface SectionProps {
  title: string
  /** Stands at the end of the title's line. */
  aside?: ComponentChildren
  /** What one should know before using it. */
  note?: string
  children: ComponentChildren
}

export const ToolSection = ({ title, aside, note, children }: SectionProps) => (
  <section class="flex flex-col gap-10">
    <header class="flex min-h-28 items-center justify-between gap-12">
      <h2 class="text-14 font-semibold text-white/80">{title}</h2>
      {aside}
    </header>
    {children}
    {note && <p class="text-12 leading-normal text-muted">{note}</p>}
  </section>
)

interface FieldProps {
  label: string
  hint: string
  value: Reactive<string>
  inputMode?: 'numeric' | 'url' | 'text'
  onEnter?: () => void
}

/**
 * Keeps only 0 to 9: '12a 3' becomes '123', and a minus sign or a dot is lost.
 */
const digitsOnly = (text: string) => text.replace(/\D/g, '')

/**
 * `field` carries the value and `onEnter`. Only numeric fields are shaped to digits; others take
 * any text. The caption lies over the input and ignores the pointer, so a tap on it still reaches
 * the field.
 */
export const ToolField = ({ label, hint, inputMode = 'text', ...field }: FieldProps) => (
  <div class="relative min-w-0 flex-1 rounded-12 bg-white/5">
    <span class="pointer-events-none absolute top-8 left-14 text-11 text-muted">{label}</span>
    <TextField
      {...field}
      class="h-52 w-full px-14 pt-18 text-14"
      placeholder={hint}
      label={label}
      inputMode={inputMode}
      shape={inputMode === 'numeric' ? digitsOnly : undefined}
      autocomplete="off"
    />
  </div>
)

/**
 * `onTap` may return anything, so async methods can be passed without a wrapper.
 */
export const ToolButton = ({ onTap, children }: { onTap: () => unknown; children: ComponentChildren }) => (
  <AppButton class="h-52 rounded-12 bg-white/10 px-16 text-14 font-medium" onTap={onTap}>
    {children}
  </AppButton>
)
