/** Whether the page's address has a parameter, which has served its purpose then: a reload must not find it again. */
export function takeFromAddress(name: string): boolean {
  const address = new URL(location.href)
  if (!address.searchParams.has(name)) return false
  address.searchParams.delete(name)
  history.replaceState(history.state, '', address.pathname + address.search + address.hash)
  return true
}
