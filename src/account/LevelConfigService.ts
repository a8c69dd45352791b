import { type LevelInfoModel, LevelsModel } from '../models/level'
import { AppRequest } from '../net/AppRequest'
import { LookupTable } from '../net/LookupTable'

const fetchLevels = async () => (await AppRequest.get('/api/v1/config/levels', { as: LevelsModel })).map(withLooks)

/** How each level looks. */
export class LevelConfigService {
  private readonly levels = new LookupTable(fetchLevels)
  readonly load = this.levels.load

  findLevelInfo = (level: number): LevelInfoModel | null => {
    const levels = this.levels.value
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
