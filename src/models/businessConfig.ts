import { int, Model, text } from './Model'

export class RelationBreakupFee extends Model('RelationBreakupFee', {
  to_user: text,
  to_official: text,
  min_diamond: int,
}) {}

export class RelationConfig extends Model('RelationConfig', {
  requirement_img: text,
  breakup_fee: RelationBreakupFee,
}) {}

/** What is published beside the app's pictures, apart from the server. */
export class CosBusinessModel extends Model('CosBusinessModel', {
  intimacy_rule_img: text,
  intimate_relation: RelationConfig,
}) {}
