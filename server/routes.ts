/*
 * Decides which handler answers an API request and whether the caller may reach it. The table maps
 * method and path to an access level and a handler; `answer` looks the pair up, resolves the
 * bearer token to a session in `records`, and passes the handler the call together with the phone
 * number of that session. Refusals come in a fixed order: 404, then 401, then 400.
 */
import * as accounts from './accounts.ts'
import { type Call, type Handler, type Reply, refused } from './exchange.ts'
import type { Records } from './records.ts'
import * as reminders from './reminders.ts'
import { shareReport } from './reports.ts'
import * as research from './research.ts'
import * as support from './support.ts'

type Access = 'open' | 'bearer'

// biome-ignore format: table
const ROUTES = new Map<string, [Access, Handler]>([
  ['POST /api/auth/otp/send', ['open', accounts.sendCode]],
  ['POST /api/auth/otp/verify', ['open', accounts.verifyCode]],
  ['GET /api/auth/me', ['bearer', accounts.checkSession]],
  ['POST /api/auth/logout', ['bearer', accounts.signOut]],
  ['GET /api/auth/state', ['bearer', accounts.readCopy]],
  ['PUT /api/auth/state', ['bearer', accounts.writeCopy]],
  ['POST /api/auth/audience', ['bearer', accounts.takeSnapshot]],
  ['POST /api/activity', ['bearer', reminders.logActivity]],
  ['GET /api/push/key', ['bearer', reminders.pushKey]],
  ['POST /api/push/plan', ['bearer', reminders.planPushes]],
  ['POST /api/push/unsubscribe', ['bearer', reminders.endPushes]],
  ['POST /api/support/message', ['bearer', support.takeMessage]],
  ['GET /api/support/thread', ['bearer', support.readThread]],
  ['GET /api/support/unread', ['bearer', support.countUnread]],
  ['GET /api/center/mine', ['bearer', support.listCentreRequests]],
  ['POST /api/center/request', ['bearer', support.takeCentreRequest]],
  ['POST /api/datacenter', ['open', research.takeEvent]],
  ['POST /api/datacenter/photo', ['open', research.takePhoto]],
  ['POST /api/records', ['open', research.takeRecord]],
  ['POST /api/trials', ['open', research.takeTrial]],
  ['POST /api/report/share', ['bearer', shareReport]],
])

/** Answers one API request. `body` is null when the request carried something other than a JSON record. */
export function answer(
  request: Omit<Call, 'phone' | 'token' | 'body'> & { body: Call['body'] | null },
  records: Records,
): Reply {
  // An exact match: the path must come without query and prefix, which `server.ts` takes off
  // before.
  const route = ROUTES.get(`${request.method} ${request.path}`)
  if (!route) return refused(404)
  const [access, handle] = route
  const token = /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1] ?? ''
  const session = records.sessions.get(token)
  // A session ends at the very millisecond of `expires`.
  const signedIn = session !== undefined && session.expires > request.now
  if (access === 'bearer' && !signedIn) return refused(401)
  // Only null is refused: a request without a body arrives as `{}` and passes.
  if (!request.body) return refused(400)
  // Open routes run without a session, too; `phone` is then empty, while `token` still holds
  // whatever the header carried.
  return handle({ ...request, body: request.body, token, phone: signedIn ? session.phone : '' }, records)
}
