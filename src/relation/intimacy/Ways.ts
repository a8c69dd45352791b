import { navigateTo } from '../../core/navigation'

/** How one comes closer to somebody, from where one is. A way that does not exist is a button that does not exist. */
export interface Ways {
  write: (() => void) | null
  give: (() => void) | null
}

/** Both lead to the chat of the two. `give` opens a gift panel that is nearer. */
export const waysTo = (userId: number, give: (() => void) | null = null): Ways => {
  const chat = (parameters?: object) =>
    void navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '亲密关系点击', ...parameters } })
  return { write: () => chat(), give: give ?? (() => chat({ operation: '2' })) }
}
