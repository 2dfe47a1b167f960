/**
 * Stands in for the Android side of the app, so that its phone branches run in a browser. It must be set up before the
 * app loads. `window.phone` tells what was called and can send what the system would.
 */
export interface AndroidSettings {
  /** What the app's preferences hold from before. */
  kept?: Record<string, string>
  launchUrl?: string
  /** Whether the package installer takes the package. */
  installs?: boolean
  /** Whether the server refuses downloads. */
  refusesDownloads?: boolean
}

export interface StandInPhone {
  calls: { plugin: string; method: string; options: Record<string, unknown> }[]
  send: (event: string, data?: object) => void
}

/** Runs in the browser: it may use nothing from around it. */
export function standInForAndroid({
  kept = {},
  launchUrl,
  installs = true,
  refusesDownloads,
}: AndroidSettings) {
  type Options = Record<string, string>
  const preferences = new Map(Object.entries(kept))
  const listeners = new Map<string, (data: object) => void>()
  const calls: StandInPhone['calls'] = []

  const posts = new Map<string, { url: string; type: string; length: number; pieces: BlobPart[] }>()

  const plugins: Record<string, Record<string, (options: Options) => unknown>> = {
    Preferences: {
      keys: () => ({ keys: [...preferences.keys()] }),
      get: ({ key }) => ({ value: preferences.get(key!) ?? null }),
      set: ({ key, value }) => void preferences.set(key!, value!),
      remove: ({ key }) => void preferences.delete(key!),
    },
    CapacitorHttp: {
      post: async ({ url, headers, data }) => {
        const post = { method: 'POST', headers: headers as unknown as HeadersInit, body: data }
        const answer = await fetch(url!, post)
        return { status: answer.status, data: await answer.text() }
      },
    },
    PostStream: {
      open: ({ url, type, length }) => {
        const id = `post${posts.size}`
        posts.set(id, { url: url!, type: type!, length: Number(length), pieces: [] })
        return { id }
      },
      write: ({ id, bytes }) => {
        posts.get(id!)!.pieces.push(Uint8Array.from(atob(bytes!), (byte) => byte.charCodeAt(0)))
      },
      end: async ({ id }) => {
        const { url, type, length, pieces } = posts.get(id!)!
        const body = new Uint8Array(await new Blob(pieces).arrayBuffer())
        if (body.length !== length) throw new Error(`${body.length} bytes came, ${length} were told of`)
        const answer = await fetch(url, { method: 'POST', headers: { 'content-type': type }, body })
        return { status: answer.status, text: await answer.text() }
      },
      stop: ({ id }) => void posts.delete(id!),
    },
    App: { getLaunchUrl: () => ({ url: launchUrl }), exitApp: () => undefined },
    Filesystem: {
      getUri: ({ path }) => ({ uri: encodeURI(`file:///cache/${path}`) }),
      downloadFile: ({ url, path }) => {
        if (refusesDownloads) throw new Error(`Error downloading file: ${url}`)
        return { path: `/cache/${path}` }
      },
    },
    PackageInstaller: {
      install: () => {
        if (!installs) throw new Error('not signed by the maker of this app')
      },
    },
  }

  Object.assign(window, {
    androidBridge: {},
    phone: { calls, send: (event: string, data = {}) => listeners.get(event)?.(data) } satisfies StandInPhone,
    Capacitor: {
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [
          ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
          { name: 'addListener', rtype: 'callback' },
          { name: 'removeListener' },
        ],
      })),
      nativePromise: async (plugin: string, method: string, options: Options = {}) => {
        calls.push({ plugin, method, options })
        return plugins[plugin]![method]!(options)
      },
      nativeCallback: (_: string, __: string, options: Options, callback: (data: object) => void) => {
        listeners.set(options.eventName!, callback)
        return options.eventName
      },
    },
  })
}
