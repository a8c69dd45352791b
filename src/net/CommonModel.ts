import { int, Model, map, maybe, text } from '../models/Model'

/** For answers that have no record of their own. */
export class CommonModel extends Model('CommonModel', { code: int, data: maybe(map), message: text }) {}
