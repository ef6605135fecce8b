/** The device as stored with every result; times on different kinds of devices do not compare. */
export interface DeviceInfo {
  user_agent: string
  platform: string | null
  screen_css_px: [width: number, height: number]
  viewport_css_px: [width: number, height: number]
  device_pixel_ratio: number
  max_touch_points: number
  /** Such as "touch:390x844:3". */
  device_class: string
}

export function deviceInfo(): DeviceInfo {
  const { userAgent, platform, maxTouchPoints, userAgentData } = navigator as Navigator & {
    userAgentData?: { platform?: string }
  }
  const ratio = window.devicePixelRatio || 1
  const touchPoints = maxTouchPoints || 0
  return {
    user_agent: userAgent,
    platform: userAgentData?.platform || platform || null,
    screen_css_px: [screen.width, screen.height],
    viewport_css_px: [innerWidth, innerHeight],
    device_pixel_ratio: ratio,
    max_touch_points: touchPoints,
    device_class: `${touchPoints > 0 ? 'touch' : 'pointer'}:${innerWidth}x${innerHeight}:${ratio}`,
  }
}
