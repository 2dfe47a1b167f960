/** The built app and its school as a phone finds them over the air: every answer, each file included, takes its time. */
import { build, preview, type Connect, type Rolldown } from 'vite'
import { onTestFinished } from 'vitest'
import { serve } from '../demo/devServer'

/** Gives the address of the app. The empty page stands beside it as `tests/emptyPage.html`. */
export async function openSlowLine(delay: number): Promise<string> {
  const emptyPage = await buildEmptyPage()
  const answers: Connect.NextHandleFunction[] = [
    (_request, _response, next) => setTimeout(next, delay),
    (request, response, next) => {
      const file = emptyPage.find(({ fileName }) => request.url === `/${fileName}`)
      if (!file) return next()
      response.setHeader('content-type', file.type === 'chunk' ? 'text/javascript' : 'text/html')
      response.end(file.type === 'chunk' ? file.code : file.source)
    },
    serve({ ssrLoadModule: () => import('../demo'), config: { logger: console } }),
  ]
  const server = await preview({
    logLevel: 'error',
    preview: { host: '127.0.0.1', port: 0 },
    plugins: [
      {
        name: 'slow-line',
        configurePreviewServer: ({ middlewares }) => answers.forEach((answer) => middlewares.use(answer)),
      },
    ],
  })
  onTestFinished(() => server.close())
  return server.resolvedUrls!.local[0]!
}

async function buildEmptyPage() {
  const { output } = (await build({
    configFile: false,
    logLevel: 'error',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: { write: false, rolldownOptions: { input: 'tests/emptyPage.html' } },
  })) as Rolldown.RolldownOutput
  return output
}
