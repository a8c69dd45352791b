/*
 * Holds the requests of the mall and the backpack, with the models that their answers are read
 * into.
 */
import { int, maybe } from '../../models/Model'
import { ShopCategoryModel, ShopProductListModel, ShopPropModel } from '../../models/shop'
import { AppRequest } from '../../net/AppRequest'

const tabs = { listKey: 'tab_list', as: ShopCategoryModel }

export const fetchMallTabs = () => AppRequest.getList('/api/v1/dressup/mall/tabs', tabs)
export const fetchDressupTabs = () => AppRequest.getList('/api/v1/dressup/tabs', tabs)

/**
 * Read as a whole model and not as a bare list, because the caller also takes the diamond balance
 * from it.
 */
export const fetchMallProducts = (type: number) =>
  AppRequest.get('/api/v1/dressup/mall/products', { queryParameters: { type }, as: ShopProductListModel })

export const fetchDressupProps = (type: number) =>
  AppRequest.getList('/api/v1/dressup/props', {
    queryParameters: { type },
    listKey: 'props',
    as: ShopPropModel,
  })

/** Gives how many diamonds are left. */
export const buyDressupItem = (skuId: number) =>
  AppRequest.post('/api/v1/dressup/mall/buy', {
    data: { sku_id: skuId },
    dataKey: 'diamond_balance',
    as: maybe(int),
    countsOnce: '买装扮',
  })

/**
 * The action is 1 to put on and 2 to take off. The `replaces` key contains the kind, so changes of
 * a frame and of a bubble have different keys.
 */
export const useDressupProp = (type: number, propId: number, isOn: boolean) =>
  AppRequest.post('/api/v1/dressup/prop/use', {
    data: { type, prop_id: propId, action: isOn ? 1 : 2 },
    countsOnce: '换装扮',
    replaces: `wear ${type}`,
  })
