/** Pages that are only open because somebody wants a membership. */
const ON_THE_WAY =
  /^(\/app\/[^/]+)?\/(subscription-(info|options|sign-up)|payment\/checkout|finishedorder-subscription)\b/;
/** The page that lists the memberships which come before another. */
const STEPS = /^(\/app\/[^/]+)?\/subscription-info\/\d/;
/** The page of an event that sells a membership. */
const SALE = /\/subscription-info\/event\/(\d+)/;
/** The pages on which an event that sells a membership is bought. */
const PURCHASE = /\/(?:subscription-info\/event|payment\/checkout|finishedorder-subscription)\/(\d+)/;

/**
 * How many pages to leave for the one that asked for the membership. While further steps are left, the page that lists
 * them is the one to return to. So is the page of an event that could not be bought without the membership. `trail`
 * holds the addresses of all open pages, the current one last.
 */
export function pagesToLeave(trail: readonly string[], hasStepsLeft: boolean): number {
  const purchase = PURCHASE.exec(trail.at(-1) ?? '')?.[1];
  const isAsker = (url: string) => {
    const sale = SALE.exec(url)?.[1];
    return !ON_THE_WAY.test(url) || (hasStepsLeft && STEPS.test(url)) || (!!sale && sale !== purchase);
  };
  return trail.length - 1 - trail.findLastIndex(isAsker);
}

/** The pages on which a membership is paid like a donation. */
const DONATION = /^\/(contribution-option|payment\/checkout|finishedorder)\b/;

/** How many pages to leave for the list of steps to a membership, if a donation was one of them. Otherwise 0. */
export function pagesToSteps(trail: readonly string[]): number {
  const index = trail.findLastIndex((url) => !DONATION.test(url));
  return STEPS.test(trail[index] ?? '') ? trail.length - 1 - index : 0;
}
