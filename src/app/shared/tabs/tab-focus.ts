interface TabButton {
  readonly element: HTMLElement;
  focus(): void;
}

/** The left and right arrow keys lead from one tab button to the next, and round the ends. */
export function moveTabFocus({ key, target }: KeyboardEvent, buttons: readonly TabButton[]): void {
  const step = { ArrowLeft: -1, ArrowRight: 1 }[key];
  const index = buttons.findIndex(({ element }) => element.contains(target as Node));
  if (step && index >= 0) buttons.at((index + step) % buttons.length)!.focus();
}
