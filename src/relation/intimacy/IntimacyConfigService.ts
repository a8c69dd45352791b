import type { LevelIntimacyConfModel, LevelIntimacyModel, RelationshipConfigModel } from '../../models/intimacy'
import { LookupTable } from '../../net/LookupTable'
import { fetchIntimacyLevels, fetchRelationTypes } from './intimacyApi'

interface IntimacyLevelEntry {
  level: number
  /** The points at which it begins. */
  exp: number
  icon: string
}

/** Intimacy levels and kinds of relations, as the server has set them up. */
export class IntimacyConfigService {
  private readonly settings = new LookupTable(fetchIntimacyLevels)
  private readonly types = new LookupTable(fetchRelationTypes)

  preload = () => Promise.all([this.settings.load(), this.types.load()])

  /** Bands of levels that share a look, in the server's order. */
  get levelConfigs(): readonly LevelIntimacyConfModel[] | null {
    return this.settings.value?.levelConfig ?? null
  }
  get relationTypes(): readonly RelationshipConfigModel[] | null {
    return this.types.value
  }
  /** Why the kinds of relations are not known. */
  get relationTypesFailure() {
    return this.types.failure.value
  }

  findLevel(level: number): IntimacyLevelEntry | null {
    const known = this.settings.value?.levels.find((one) => one.level === level)
    return known ? { level, exp: known.exp, icon: this.iconOf(known) } : null
  }

  findRelationType = (id: number): RelationshipConfigModel | null =>
    this.types.value?.find((type) => type.id === id) ?? null

  private iconOf({ level }: LevelIntimacyModel): string {
    const band = this.levelConfigs?.find(({ minLevel, maxLevel }) => minLevel <= level && level <= maxLevel)
    return band?.icon ?? ''
  }
}
