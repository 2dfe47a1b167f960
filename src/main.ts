import './platform/olderPhones'
import { openApp } from './app'

void openApp('#app')
