import { reactive } from '../core/reactive'
import { type LevelInfoModel, LevelsModel } from '../models/level'
import { AppRequest } from '../net/AppRequest'

const MAX_ATTEMPTS = 5

/** How each level looks. A badge that finds nothing asks for the levels again, a few times in the app's life. */
export class LevelConfigService {
  private readonly levels = reactive<readonly LevelInfoModel[] | null>(null)
  private attempts = 0
  private isLoading = false

  load = async (): Promise<void> => {
    if (this.isLoading || this.levels.peek()) return
    this.isLoading = true
    const { data } = await AppRequest.get('/api/v1/config/levels', { as: LevelsModel })
    this.isLoading = false
    if (data) this.levels.value = withLooks(data)
  }

  findLevelInfo = (level: number): LevelInfoModel | null => {
    const levels = this.levels.value
    if (!levels && !this.isLoading && this.attempts < MAX_ATTEMPTS) {
      this.attempts++
      void this.load()
    }
    if (!levels?.length) return null
    const known = levels.findLast((info) => info.level === level)
    // A level that is newer than the list looks like the highest one below it, and keeps its number.
    return known ?? (levels.findLast((info) => info.level < level) ?? levels[0]!).with({ level })
  }
}

/** A band gives its levels their look; what no band covers keeps its own. */
export function withLooks({ levels, levelConfig }: LevelsModel): readonly LevelInfoModel[] {
  return (levels ?? []).map((info) => {
    const band = levelConfig?.find(({ minLevel, maxLevel }) => minLevel <= info.level && info.level <= maxLevel)
    if (!band) return info
    const { titleImg, medalImg, textColor, borderColor } = band
    return info.with({ titleImg, medalImg, textColor, borderColor })
  })
}
