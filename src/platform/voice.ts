/** Recording a voice note, as mp3. */
export interface VoiceNote {
  file: File
  seconds: number
}

export interface Recording {
  /** Ends it; the note follows. */
  stop: () => void
  /** Nothing when it was stopped before the microphone was ready. Rejects where there is no microphone to be had. */
  note: Promise<VoiceNote | undefined>
}

/** Ends by itself after so many seconds. */
export function recordVoice(longest: number): Recording {
  const end = new AbortController()
  return { stop: () => end.abort(), note: record(longest, end) }
}

async function record(longest: number, end: AbortController): Promise<VoiceNote | undefined> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
  const parts: Blob[] = []
  try {
    // The user may have let go while the system was still asking for the permission.
    if (end.signal.aborted) return undefined
    const recorder = new MediaRecorder(microphone)
    recorder.ondataavailable = ({ data }) => parts.push(data)
    await new Promise((resolve, reject) => {
      recorder.onstop = resolve
      recorder.onerror = reject
      const limit = setTimeout(() => end.abort(), longest * 1000)
      end.signal.addEventListener('abort', () => {
        clearTimeout(limit)
        if (recorder.state !== 'inactive') recorder.stop()
      })
      recorder.start()
    })
  } finally {
    microphone.getTracks().forEach((track) => track.stop())
  }
  return (await import('./mp3')).toMp3(new Blob(parts))
}
