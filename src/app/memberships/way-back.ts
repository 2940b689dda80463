/** Pages that are only open because somebody wants a membership. */
const ON_THE_WAY =
  /^(\/app\/[^/]+)?\/(subscription-(info|options|sign-up)|payment\/checkout|finishedorder-subscription)\b/;
/** The page that lists the memberships which come before another. */
const STEPS = /^(\/app\/[^/]+)?\/subscription-info\/\d/;

/**
 * How many pages to leave for the one that asked for the membership. While further steps are left, the page that lists
 * them is the one to return to. `trail` holds the addresses of all open pages, the current one last.
 */
export function pagesToLeave(trail: readonly string[], hasStepsLeft: boolean): number {
  const asker = trail.findLastIndex((url) => !ON_THE_WAY.test(url) || (hasStepsLeft && STEPS.test(url)));
  return trail.length - 1 - asker;
}
