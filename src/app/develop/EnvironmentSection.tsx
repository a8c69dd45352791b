/*
 * Offers the servers as a group of radio buttons, each with its name and base address. The mark
 * follows `tools.environment`, and a tap calls switchEnvironment, which asks for confirmation and
 * may set the mark back.
 */
import { baseUrlFor, type Environment } from '../../core/settings'
import { type AppText, tr } from '../../core/translations'
import type { DevToolsController } from './DevToolsController'
import { ToolSection } from './toolParts'

/**
 * The order here is the order on the page. Each environment also needs its number in
 * DevToolsController, where the choice is stored.
 */
const CHOICES: readonly [Environment, AppText][] = [
  ['dev', 'Dev'],
  ['rc', '预发布'],
  ['prod', '线上'],
]

export const EnvironmentSection = ({ tools }: { tools: DevToolsController }) => (
  <ToolSection title={tr('环境选择')} note={tr('选择只会保存下来，应用仍连接线上环境。')}>
    <div class="rounded-16 bg-white/5 px-14" role="radiogroup">
      {CHOICES.map(([environment, name]) => {
        // Read from the controller and not kept here, so a declined question moves the mark back
        // without code in this view.
        const isChosen = tools.environment.value === environment
        return (
          <button
            type="button"
            key={environment}
            role="radio"
            aria-checked={isChosen}
            class="flex h-44 w-full items-center gap-10 text-14"
            onClick={() => tools.switchEnvironment(environment)}
          >
            <span class={`size-16 rounded-8 ${isChosen ? 'border-5 border-accent' : 'border-2 border-white/30'}`} />
            <span class="min-w-0 flex-1 truncate text-start">
              {tr(name)} - {baseUrlFor(environment)}
            </span>
          </button>
        )
      })}
    </div>
  </ToolSection>
)
