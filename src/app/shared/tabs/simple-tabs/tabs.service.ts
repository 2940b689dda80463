import { Injectable, signal } from '@angular/core';
import { ReplaySubject } from 'rxjs';
import type { TabsButtonConfig } from '@app/core/config/saleschannel-config';
import { createUuid } from '@app/core/records';

const DEFAULT_CONFIG: TabsButtonConfig = { width: 'full', tabBarLocation: 'bottom', alwaysShowTabBar: true };

/** What the parts of one tab set share: the selected tab and the look of the buttons. */
@Injectable()
export class TabsService {
  private readonly look = signal(DEFAULT_CONFIG);
  private readonly selectedTab = new ReplaySubject<string>(1);
  private readonly id = createUuid();

  /** Emits every selection, also of the tab that is selected already. A late subscriber gets the latest. */
  readonly selectedTab$ = this.selectedTab.asObservable();

  get config(): TabsButtonConfig {
    return this.look();
  }

  /** Replaces the default as a whole. */
  set config(config: TabsButtonConfig | undefined) {
    this.look.set(config ?? DEFAULT_CONFIG);
  }

  selectTab(value: string | undefined): void {
    if (value) this.selectedTab.next(value);
  }

  /** Names a tab's page after its button for screen readers. */
  getButtonId(value: string | undefined): string {
    return `${this.id}-${value}`;
  }
}
