import { uniform } from '../../../lib/random.ts'

/** Balls that wander about in a square and bounce off its walls and each other. */

export interface Ball {
  x: number
  y: number
  /** Pixels a millisecond. */
  vx: number
  vy: number
  /** Milliseconds until it changes its direction by itself. */
  turnIn: number
}

const untilTurn = () => uniform(400, 1200)
/** After a late frame the balls go on from where they were, without a jump. */
const LONGEST_STEP_MS = 50

/** Balls that stand apart, each with a direction of its own; `speed` in pixels a second. */
export function placeBalls(count: number, side: number, radius: number, speed: number): Ball[] {
  const balls: Ball[] = []
  const draw = () => uniform(radius + 2, side - radius - 2)
  while (balls.length < count) {
    let [x, y] = [draw(), draw()]
    const crowded = () => balls.some(ball => Math.hypot(ball.x - x, ball.y - y) < 3 * radius)
    for (let tries = 1; tries < 500 && crowded(); tries++) [x, y] = [draw(), draw()]
    const angle = uniform(0, 2 * Math.PI)
    const v = speed / 1000
    balls.push({ x, y, vx: v * Math.cos(angle), vy: v * Math.sin(angle), turnIn: untilTurn() })
  }
  return balls
}

function turn(ball: Ball): void {
  const angle = uniform(-0.5, 0.5)
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  const { vx, vy } = ball
  ball.vx = vx * cos - vy * sin
  ball.vy = vx * sin + vy * cos
  ball.turnIn = untilTurn()
}

function bounceOffWalls(ball: Ball, side: number, radius: number): void {
  if (ball.x < radius) {
    ball.x = radius
    ball.vx = Math.abs(ball.vx)
  } else if (ball.x > side - radius) {
    ball.x = side - radius
    ball.vx = -Math.abs(ball.vx)
  }
  if (ball.y < radius) {
    ball.y = radius
    ball.vy = Math.abs(ball.vy)
  } else if (ball.y > side - radius) {
    ball.y = side - radius
    ball.vy = -Math.abs(ball.vy)
  }
}

/** Balls that meet exchange their speeds along the line between them, and are moved apart. */
function bounce(a: Ball, b: Ball, radius: number): void {
  const [dx, dy] = [b.x - a.x, b.y - a.y]
  const distance = Math.hypot(dx, dy)
  if (distance === 0 || distance >= 2 * radius) return
  const [nx, ny] = [dx / distance, dy / distance]
  const approach = (a.vx - b.vx) * nx + (a.vy - b.vy) * ny
  if (approach > 0) {
    a.vx -= approach * nx
    a.vy -= approach * ny
    b.vx += approach * nx
    b.vy += approach * ny
  }
  const apart = (2 * radius - distance) / 2
  a.x -= apart * nx
  a.y -= apart * ny
  b.x += apart * nx
  b.y += apart * ny
}

/** Moves the balls on, in place: nothing is left behind that would have to be cleared away during the motion. */
export function moveBalls(balls: readonly Ball[], sinceLast: number, side: number, radius: number): void {
  const step = Math.min(LONGEST_STEP_MS, sinceLast)
  for (const ball of balls) {
    ball.turnIn -= step
    if (ball.turnIn <= 0) turn(ball)
    ball.x += ball.vx * step
    ball.y += ball.vy * step
    bounceOffWalls(ball, side, radius)
  }
  for (let i = 0; i < balls.length; i++)
    for (let j = i + 1; j < balls.length; j++) bounce(balls[i]!, balls[j]!, radius)
}
