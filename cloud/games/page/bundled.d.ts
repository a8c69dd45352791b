/** A page's script with all that it needs, in one text. */
declare module '*?page' {
  const script: string
  export default script
}
