/**
 * What the first script may hold. Everybody downloads it before seeing anything, so it has only what the home tab needs.
 * Before adding a line here, try `injectOnDemand`, a lazy route or `@defer`.
 */

/** Compressed with Brotli. */
export const LARGEST_SIZE = 275_000;

export const PACKAGES = [
  '@angular/{common,core,platform-browser,router}',
  '@capacitor/{core,app,browser,device,keyboard,network,screen-orientation,splash-screen,status-bar}',
  '@capacitor/{local,push}-notifications',
  '@ionic/{angular,core}',
  '@ngrx/{effects,operators,store}',
  '@ngx-translate/core',
  '{idb-keyval,immutable,ionicons,rxjs,tslib}',
];

/** Under src/app. */
export const FILES = [
  // No feature.
  '{core,store,shared,shell}/**',
  // Every action finds its effect from the start.
  '*/*.effects.ts',

  // The home tab.
  'content/{home,in-app-component-loader,category-group,content-item,query-item-cards}/*',
  'content/{app-route,drawing-queue,fetching,follow-group,list-answer,open-tile,query-item.provider}.ts',
  'account/{inbox,onboarding.service}.ts',
  'account/tabbar-header/*',
  'catalogue/{card-base,calendar-list-event-items/calendar-list-event-item-variants}.ts',

  // The route tables.
  'account/{auth.guard,login.service}.ts',
  '{event/event,payment/payment}-pages.ts',

  // What every start does: session, links, push messages, the customer's own records.
  'account/{after-login,decide-push-setup,deactivation-question,sign-in-actions}.ts',
  'account/{auth,notifications,profile}.provider.ts',
  'community/{branch,clever-tap,deep-link}.provider.ts',
  'community/{link-actions,link-fields,login-link}.ts',
  'memberships/{subscription.provider,find-active-subscription,sign-up-route}.ts',
  'orders/order.provider.ts',
  'payment/order-memory.service.ts',
  'seatplan/queue-it{.service,-state}.ts',

  // Too small to be worth a download of their own.
  'account/{customer-form,saleschannel.service,zendesk.provider}.ts',
  'catalogue/{global-search.provider,playlist-address,repeat-after-change}.ts',
  'community/{friend.service,referral.provider}.ts',
  'event/performance-alert.provider.ts',
  'memberships/subscription-visualisation-loader/membership-cards.ts',
];
