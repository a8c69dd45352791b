import { int, list, Model, text } from './Model'
import { PaymentProduct } from './payment'

export class VipCardBenefitModel extends Model('VipCardBenefitModel', { title: text, desc: text, icon: text }) {}

/** What a membership gives, and what it costs. */
export class VipCardModel extends Model('VipCardModel', {
  expiration: int,
  help_link: text,
  entitlements: list(VipCardBenefitModel),
  products: list(PaymentProduct),
}) {}
