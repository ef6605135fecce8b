// Comprehensive report and profile page, in load order.
export {}
