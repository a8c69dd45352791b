/**
 * The header with which a server says in each answer that it knows a request again by its signature: however often that
 * comes, it is done once, and has the same answer.
 */
export const KNOWS_REPEATS = 'Knows-Repeats'
