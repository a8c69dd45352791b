import { int, list, Model, maybe, text } from './Model'

/** How a level looks beside a name. */
const looks = { title_img: text, medal_img: text, text_color: text, border_color: text }

export class LevelInfoModel extends Model('LevelInfoModel', { level: int, exp: int, ...looks }) {}

/** The common look of a band of levels, both ends included. */
export class LevelConfigModel extends Model('LevelConfigModel', { min_level: int, max_level: int, ...looks }) {}

export class LevelsModel extends Model('LevelsModel', {
  levels: maybe(list(LevelInfoModel)),
  level_config: maybe(list(LevelConfigModel)),
}) {}
