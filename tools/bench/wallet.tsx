/*
 * Opens long lists of made-up shop things or people, and the two purchase sheets in turn, so that
 * their cost can be measured. Both lists go the same way: models are made for the ids from 1 to
 * `count`, a controller hands them out, and a list view draws them in a page called `bench_list`.
 * The sheets share a counter that decides which one comes next.
 */
import { DurationPriceModel, ShopProductModel } from '../../src/models/shop'
import { UserInfoModel } from '../../src/models/user'
import { ApiResponse } from '../../src/net/ApiResponse'
import { showPage } from '../../src/ui/layers/open'
import { PagedListController } from '../../src/ui/list/PagedListController'
import { PagedListView } from '../../src/ui/list/PagedListView'
import { ProductCell } from '../../src/wallet/dressUp/ShopCells'
import { showTopupSheet } from '../../src/wallet/topup/showTopupSheet'
import { showVipBuySheet } from '../../src/wallet/vip/showVipBuySheet'
import { PersonRow } from './kit/PersonRow'

const FRAMES = 5
const FACES = 24

/**
 * Makes all items before the list asks for any. The one answer holds them all and names no next
 * page.
 */
const all = <T,>(count: number, make: (id: number) => T, idOf: (item: T) => number) => {
  const items = Array.from({ length: count }, (_, at) => make(at + 1))
  return new PagedListController<T>(async () => ApiResponse.success({ items, next: null }), idOf)
}

/** A shop as the app shows it, with so many things in it. */
export function showShop(count: number) {
  // Five frame pictures repeat: id 4 gets `5.webp`, id 5 gets `1.webp` again.
  const products = all(
    count,
    (id) =>
      ShopProductModel.of({
        id,
        name: `星河${id}`,
        icon: `${location.origin}/pictures/frame/${1 + (id % FRAMES)}.webp`,
        skus: [DurationPriceModel.of({ id, days: 7, price: 60 + id })],
      }),
    ({ id }) => id,
  )
  void showPage('bench_list', () => (
    <div class="flex h-full flex-col">
      <PagedListView
        list={products}
        row={(product) => <ProductCell product={product} onTap={() => {}} />}
        columns={3}
        gap={12}
        rowHeight={160}
        class="p-20"
      />
    </div>
  ))
}

export function showPeople(count: number) {
  const people = all(
    count,
    (id) =>
      UserInfoModel.of({ userId: id, nickname: `小满${id}`, avatar: `${location.origin}/faces/${id % FACES}.webp` }),
    ({ userId }) => userId,
  )
  void showPage('bench_list', () => (
    <div class="flex h-full flex-col">
      <PagedListView list={people} row={(user) => <PersonRow user={user} />} />
    </div>
  ))
}

const sheets = [showTopupSheet, showVipBuySheet]
/**
 * Kept between calls: 0 opens the top-up sheet, 1 the VIP sheet, 2 the top-up sheet again.
 */
let opened = 0

/** One after the other. */
export const open = () => sheets[opened++ % sheets.length]!()
