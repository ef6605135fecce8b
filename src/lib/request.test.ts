import { afterEach, expect, test, vi } from 'vitest'
import { request, requestJson } from './request.ts'

afterEach(() => vi.unstubAllGlobals())

const answering = (body: BodyInit | null, status = 200) =>
  vi.stubGlobal('fetch', async () => new Response(body, { status }))

test('an answer that breaks off counts as none, one without a record as an empty one', async () => {
  answering(new ReadableStream({ start: stream => stream.error(new TypeError('cut')) }))
  await expect(requestJson('/a')).rejects.toThrow('cut')
  answering('<h1>Bad gateway</h1>', 502)
  expect(await requestJson('/a')).toEqual({ status: 502, body: {} })
  answering('[1]')
  expect(await requestJson('/a')).toEqual({ status: 200, body: {} })
})

test('gives up when the time is over, also in the middle of an answer', async () => {
  const untilAborted = (signal: AbortSignal) =>
    new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => untilAborted(signal))
  await expect(request('/a', {}, 5)).rejects.toThrow('request timeout')
  vi.stubGlobal('fetch', async (_: string, { signal }: { signal: AbortSignal }) => ({
    status: 200,
    text: () => untilAborted(signal),
  }))
  await expect(requestJson('/a', { timeout: 5 })).rejects.toThrow('request timeout')
})
