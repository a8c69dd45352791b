/*
 * Starts the game's page with its board, marks, hint and style.
 */
import { showGame } from '../page/showGame'
import { Board, Mark } from './Board'
import style from './board.css?inline'
import { hintFor } from './eightBallHints'

showGame({ Board, Mark, hint: hintFor, style })
