/** An app on a phone has no server beside it, and phones talk to no other than one with https. */
import { loadEnv } from 'vite'

if (!loadEnv('production', process.cwd()).VITE_SERVER_ADDRESS?.startsWith('https://')) {
  console.error('Name the server that the phones are to ask: VITE_SERVER_ADDRESS=https://…/Norvance-app/')
  process.exit(1)
}
