import { openApp } from './app'

void openApp('#app')
