import { layers } from '../src/core/layers'

/** The names of all open pages, sheets and dialogs, lowest first. */
export const routeHistory = () => layers.peek().map((layer) => layer.name)
