/** Whether an element takes a place on the page. iPhones from before 2024 lack `checkVisibility`. */
export const isVisible = (element: Element) => element.getClientRects().length > 0;
