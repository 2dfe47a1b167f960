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

  /** The system writes the parts of a form itself. */
  const partsOf = (parts: { key: string; value: string; fileName?: string; contentType?: string }[]) => {
    const boundary = 'standIn'
    const part = ({ key, value, fileName, contentType }: (typeof parts)[0]) =>
      `--${boundary}\r\ncontent-disposition: form-data; name="${key}"` +
      (fileName ? `; filename="${fileName}"\r\ncontent-type: ${contentType}` : '') +
      `\r\n\r\n${fileName ? atob(value) : unescape(encodeURIComponent(value))}\r\n`
    const body = Uint8Array.from(parts.map(part).join('') + `--${boundary}--`, (byte) => byte.charCodeAt(0))
    return { headers: { 'content-type': `multipart/form-data; boundary=${boundary}` }, body }
  }

  const plugins: Record<string, Record<string, (options: Options) => unknown>> = {
    Preferences: {
      keys: () => ({ keys: [...preferences.keys()] }),
      get: ({ key }) => ({ value: preferences.get(key!) ?? null }),
      set: ({ key, value }) => void preferences.set(key!, value!),
      remove: ({ key }) => void preferences.delete(key!),
    },
    CapacitorHttp: {
      post: async ({ url, headers, data }) => {
        const post =
          typeof data === 'string'
            ? { headers: headers as unknown as HeadersInit, body: data }
            : partsOf(data as never)
        const answer = await fetch(url!, { method: 'POST', ...post })
        return { status: answer.status, data: await answer.text() }
      },
    },
    App: { getLaunchUrl: () => ({ url: launchUrl }), exitApp: () => undefined },
    StatusBar: { setStyle: () => undefined, setOverlaysWebView: () => undefined },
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
