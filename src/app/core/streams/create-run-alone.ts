/** Runs a task unless the one before is still under way, so that a double tap does something once. */
export function createRunAlone(): (task: () => Promise<unknown>) => Promise<void> {
  let isBusy = false;
  return async (task) => {
    if (isBusy) return;
    isBusy = true;
    try {
      await task();
    } finally {
      isBusy = false;
    }
  };
}
