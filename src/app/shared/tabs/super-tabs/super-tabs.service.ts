import { Injectable } from '@angular/core';
import { BehaviorSubject, ReplaySubject } from 'rxjs';
import { deepMerge } from '@app/core/config/deep-merge';
import { createUuid } from '@app/core/records';
import type { SuperTabsConfig, SuperTabsSettings } from './super-tabs-config';
import { DEFAULT_CONFIG } from './super-tabs-config';

/** What the pages tell the toolbar. */
export interface ActiveTabRequest {
  /** Lies between two tabs during a swipe. */
  index: number;
  /** Moves the indicator. */
  align?: boolean;
  /** Moves the indicator and leaves the selected button alone. */
  alignOnly?: boolean;
  animate?: boolean;
}

/**
 * Connects the toolbar of one tab set with its pages, wherever the two stand. Each page with a tab set provides its
 * own. A late subscriber gets the latest state.
 */
@Injectable()
export class SuperTabsService {
  private readonly settings = new BehaviorSubject<SuperTabsSettings | undefined>(undefined);
  private readonly activeTab = new ReplaySubject<ActiveTabRequest>(1);
  private readonly selectedButton = new ReplaySubject<number>(1);
  private readonly toolbarClick = new ReplaySubject<number>(1);
  private readonly id = createUuid();

  readonly config$ = this.settings.asObservable();
  readonly activeTab$ = this.activeTab.asObservable();
  readonly selectedButton$ = this.selectedButton.asObservable();
  readonly toolbarClick$ = this.toolbarClick.asObservable();

  get config(): SuperTabsSettings | undefined {
    return this.settings.value;
  }

  /** A key without a value counts as left out: pages pass on what their own configuration may lack. */
  set config(config: SuperTabsConfig | undefined) {
    const given = Object.entries(config ?? {}).filter(([, value]) => value !== undefined);
    const merged = deepMerge<SuperTabsConfig>(DEFAULT_CONFIG, Object.fromEntries(given));
    this.settings.next(merged as SuperTabsSettings);
  }

  setActiveTab(request: ActiveTabRequest): void {
    this.log('active tab', request);
    this.activeTab.next(request);
  }

  setSelectedButton(index: number): void {
    this.log('selected button', index);
    this.selectedButton.next(index);
  }

  toolbarButtonClick(index: number): void {
    this.log('toolbar click', index);
    this.toolbarClick.next(index);
  }

  /** Names a tab's page after its button for screen readers. */
  getButtonId(index: number | undefined): string {
    return `${this.id}-${index}`;
  }

  private log(message: string, value: unknown): void {
    if (this.config?.debug) console.log('super-tabs', message, value);
  }
}
