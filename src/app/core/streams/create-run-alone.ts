/** Runs a task unless the one before is still under way, so that a double tap does something once. */
export function createRunAlone(): <Result>(task: () => Promise<Result>) => Promise<Result | undefined> {
  let isBusy = false;
  return async (task) => {
    if (isBusy) return undefined;
    isBusy = true;
    try {
      return await task();
    } finally {
      isBusy = false;
    }
  };
}
