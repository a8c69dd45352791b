/** A picture that a message names. Only the app's own are shown: others could tell their owner who looks. */
export const ownAsset = (path: string) => (/^assets\/[\w/]+\.png$/.test(path) ? path : null)
