import { int, Model, map, maybe, text } from '../models/Model'

/** The answer of endpoints that have no model of their own. */
export class CommonModel extends Model('CommonModel', { code: int, data: maybe(map), message: text }) {}
