/**
 * Makes a list of a table whose lines stand under their ids. Those are stored and sent: whoever adds a line gives it a
 * new one, and the others keep theirs.
 */
export const listById = <Line, Item>(table: Readonly<Record<number, Line>>, create: (id: number, line: Line) => Item) =>
  Object.entries(table).map(([id, line]) => create(Number(id), line))
