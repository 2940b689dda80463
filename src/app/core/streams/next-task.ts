/** Ends the running task, so that the browser can paint and answer a tap before the work goes on. */
export function nextTask(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
