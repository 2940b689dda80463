import type { TabsButtonConfig } from '@app/core/config/saleschannel-config';

/** How a tab set behaves; what is left out keeps its default. */
export interface SuperTabsConfig {
  tabsButtonConfig?: TabsButtonConfig;
  /** How many pixels a touch has to travel before it counts as a drag. */
  dragThreshold?: number;
  /** How many degrees a drag may be off the horizontal. */
  maxDragAngle?: number;
  /** Lets the elements around the tabs see the movements of a swipe too. */
  allowElementScroll?: boolean;
  /** Lets no swipe start on elements with a value in the attribute `avoid-super-tabs`. */
  avoidElements?: boolean;
  /** The edges that belong to a side menu: swipes do not start there. */
  sideMenu?: 'left' | 'right' | 'both';
  /** How many pixels an edge with a side menu takes. */
  sideMenuThreshold?: number;
  /** How many milliseconds the pages and the indicator take to their place. */
  transitionDuration?: number;
  /** A swipe of at most so many milliseconds always leads to the next tab; 0 switches that off. */
  shortSwipeDuration?: number;
  /** Lets the web view animate the pages in its own way. */
  nativeSmoothScroll?: boolean;
  /** Writes what the parts of the tab set tell each other to the console. */
  debug?: boolean;
}

export type SuperTabsSettings = SuperTabsConfig &
  Required<Omit<SuperTabsConfig, 'sideMenu' | 'nativeSmoothScroll'>>;

export const DEFAULT_CONFIG: SuperTabsSettings = {
  tabsButtonConfig: { width: 'full', tabBarLocation: 'bottom', alwaysShowTabBar: true },
  dragThreshold: 20,
  maxDragAngle: 40,
  allowElementScroll: false,
  avoidElements: false,
  sideMenuThreshold: 50,
  transitionDuration: 150,
  shortSwipeDuration: 300,
  debug: false,
};
