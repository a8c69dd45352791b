import type { ComponentChildren } from 'preact'
import { ArcProgress } from './ArcProgress'

/** A small round icon with a thin ring around it that shows progress. */
export const IconProgressRing = ({ progress, children }: { progress: number; children: ComponentChildren }) => (
  <div class="relative grid size-36 place-items-center overflow-hidden">
    <div class="absolute inset-0">
      <ArcProgress value={progress} size={36} stroke={3} color="#fff177" />
    </div>
    <div class="relative">{children}</div>
  </div>
)
