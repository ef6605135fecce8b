// Profile form, sport history and the interest test, in load order.
export {}
