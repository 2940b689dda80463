/** The selector of what scrolls on a page of a tab set, for the header above it. */
export const scrollAreaOf = (tabIndex: number) => `qz-super-tab:nth-of-type(${tabIndex + 1}) ion-content`;
