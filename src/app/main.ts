/*
 * Loads the theme's styles, then starts the app without awaiting it.
 */
import '../ui/theme.css'
import { startApp } from './startApp'

void startApp()
