import type { Route } from '@/platform/pageStack'
import { $getUser } from './session'

const beforeLogin = ['/pages/login/login', '/pages/agreement/agreement', '/pages/autoLogin/autoLogin']

/** After a logout the browser still remembers the addresses of the former user. */
export const mayEnter = ({ path }: Route) => beforeLogin.includes(path) || Boolean($getUser())
