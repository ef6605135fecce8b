// The look of the main page: navigation, home and hubs, frame of the inner pages. In load order.
export {}
