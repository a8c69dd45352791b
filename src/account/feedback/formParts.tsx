import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'

/** One titled part of a form; the feedback and the report page are made of these. */
export const FormSection = (props: { title: string; isRequired?: boolean; children: ComponentChildren }) => (
  <section class="flex flex-col gap-12">
    <h2 class="text-12 font-semibold text-white/60">
      {props.isRequired && <span class="text-accent">* </span>}
      {props.title}
    </h2>
    {props.children}
  </section>
)

interface ChoiceProps<T> {
  choices: readonly T[]
  picked: T | null
  nameOf: (choice: T) => string
  onPick: (choice: T) => void
  /** How high a choice is. */
  class?: string
}

/** Options of which one is picked. */
export const Choice = <T,>({ choices, picked, nameOf, onPick, class: look = 'h-42' }: ChoiceProps<T>) => (
  <div class="flex flex-wrap gap-12" role="radiogroup">
    {choices.map((choice) => (
      <button
        type="button"
        key={nameOf(choice)}
        role="radio"
        aria-checked={choice === picked}
        class={`rounded-21 border px-12 text-14 ${choice === picked ? 'border-accent text-accent' : 'border-white/15'} ${look}`}
        onClick={() => onPick(choice)}
      >
        {nameOf(choice)}
      </button>
    ))}
  </div>
)

/** It looks dim while something is missing, and a tap says what. */
export const SubmitButton = (props: { isReady: boolean; onTap: () => unknown; children: ComponentChildren }) => (
  <div class="px-20 pt-8 pb-safe">
    <AppButton
      class={`h-48 w-full rounded-16 text-16 font-medium transition-colors ${props.isReady ? 'bg-accent' : 'bg-[#7e461c]'}`}
      onTap={props.onTap}
    >
      {props.children}
    </AppButton>
  </div>
)
