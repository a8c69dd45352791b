import { int, Model, text } from './Model'

/** A topic to write about, with a hint that helps to begin. */
export class FeedbackModel extends Model('FeedbackModel', { id: int, name: text, tips: text }) {}
