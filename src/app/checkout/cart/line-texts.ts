/** What a line of the cart says, in the order in which it is shown. */
export const LINE_TEXTS = ['text0', 'text0_5', 'text1', 'text2', 'text3', 'text4'] as const;
