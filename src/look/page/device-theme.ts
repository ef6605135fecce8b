/** Tool pages are light or dark like the device, unless their document says which. */
export function followDeviceTheme(): void {
  const root = document.documentElement
  if (root.dataset.theme) return
  const dark = matchMedia('(prefers-color-scheme: dark)')
  const follow = () => {
    root.dataset.theme = dark.matches ? 'dark' : 'light'
  }
  dark.addEventListener('change', follow)
  follow()
}
