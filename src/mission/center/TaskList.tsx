/*
 * Lists tasks with their progress and reward, and gives each a button whose text, look and tap
 * follow from the status of the task. The rows keep no state: a tap hands the task to `onButton`,
 * and a change shows once a new list comes in.
 */
import { tr } from '../../core/translations'
import { type MissionItemModel, TaskStatus } from '../../models/mission'
import { AppButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { MarqueeText } from '../../ui/marquee/MarqueeText'
import { AppImage } from '../../ui/picture/AppImage'

interface Props {
  tasks: readonly MissionItemModel[]
  /**
   * Has to be given the very object from the list: the controller finds out by `includes` whether
   * it is a newcomer's task, and a copy would be tracked as a daily one.
   */
  onButton: (task: MissionItemModel) => unknown
}

/** Tasks with their rewards, each with a button to go there or to take the reward. */
export const TaskList = ({ tasks, onButton }: Props) => (
  <ul class="scroll-area flex flex-1 flex-col gap-16 px-16 pt-4 pb-16 *:shrink-0">
    {tasks.map((task) => (
      <TaskRow key={task.id} task={task} onButton={onButton} />
    ))}
  </ul>
)

/**
 * Progress shows only where there is a goal: 2 of 5 gives (2/5), and a `fullProgress` of 0 gives
 * nothing. The title runs as a marquee, so a long one does not widen the row.
 */
const TaskRow = ({ task, onButton }: { task: MissionItemModel; onButton: Props['onButton'] }) => (
  <li class="flex min-h-56 items-center gap-12">
    <AppImage class="shrink-0 rounded-8" source={task.icon} width={56} height={56} />
    <div class="flex min-w-0 flex-1 flex-col gap-2">
      <MarqueeText speed={60} startDelayMs={1200} class="text-14 text-page">
        {task.title}
        {task.fullProgress > 0 && (
          <span class="ml-4 font-number text-12">
            ({task.progress}/{task.fullProgress})
          </span>
        )}
      </MarqueeText>
      {task.description && <p class="line-clamp-2 text-11 leading-[1.3] text-[#6b6b76]">{task.description}</p>}
      <p class="flex items-center gap-4 font-number text-14 leading-[1.1] font-semibold text-[#ff726a]">
        <Diamond size={16} />+{task.diamondAmount}
      </p>
    </div>
    <TaskButton task={task} onButton={onButton} />
  </li>
)

const TaskButton = ({ task, onButton }: { task: MissionItemModel; onButton: Props['onButton'] }) => {
  const { text, look } = buttonOf(task.status)
  // These are the two statuses that `buttonOf` draws muted. Whoever adds another that cannot be
  // tapped has to change both places.
  const isOpen = task.status !== TaskStatus.completed && task.status !== TaskStatus.reviewing
  return (
    <AppButton class={`h-32 shrink-0 rounded-16 px-16 text-14 ${look}`} onTap={isOpen ? () => onButton(task) : null}>
      {text}
    </AppButton>
  )
}

/**
 * Decides text and look alone; whether a tap does anything is up to `TaskButton`.
 */
function buttonOf(status: number) {
  if (status === TaskStatus.canReceive) return { text: tr('领取'), look: 'bg-accent font-semibold text-white' }
  if (status === TaskStatus.completed) return { text: tr('已完成'), look: 'bg-muted/10 text-muted' }
  if (status === TaskStatus.reviewing) return { text: tr('审核中'), look: 'bg-muted/10 text-muted' }
  // Every other status ends here, also one that is not known yet: the button can be tapped, and
  // the controller then follows the task's link.
  return { text: tr('前往'), look: 'border border-accent font-semibold text-accent' }
}
