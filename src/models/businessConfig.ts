import { int, Model, text } from './Model'

class RelationBreakupFee extends Model('RelationBreakupFee', {
  to_user: text,
  to_official: text,
  min_diamond: int,
}) {}

class RelationConfig extends Model('RelationConfig', {
  requirement_img: text,
  breakup_fee: RelationBreakupFee,
}) {}

/** A configuration file that is published beside the app's pictures. */
export class CosBusinessModel extends Model('CosBusinessModel', {
  intimacy_rule_img: text,
  intimate_relation: RelationConfig,
}) {}
