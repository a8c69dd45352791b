/** The path of a picture of the app itself; null for others, whose owners could see who looks at them. */
export const bundledAsset = (path: string) => (/^assets\/[\w/]+\.png$/.test(path) ? path : null)
