import type { QueryList } from '@angular/core';
import { Component, ContentChild, ViewChild } from '@angular/core';
import { IonTabs } from '@ionic/angular/common';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';

/**
 * Ionic's tabs with a stack of pages each, and a tab bar below them. Ionic's own `IonTabs` imports all of its other
 * components, which would put them into the first script.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- `ion-content` looks for this element.
  selector: 'ion-tabs',
  imports: [IonRouterOutlet],
  template: `
    <div #tabsInner>
      <ion-router-outlet
        #outlet
        tabs="true"
        (stackWillChange)="onStackWillChange($event)"
        (stackDidChange)="onStackDidChange($event)"
      />
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      contain: layout size style;
    }

    div {
      position: relative;
      flex: 1;
      contain: layout size style;
    }
  `,
})
export class TabsComponent extends IonTabs {
  @ViewChild('outlet', { read: IonRouterOutlet }) outlet!: IonRouterOutlet;
  @ContentChild(IonTabBar) tabBar!: IonTabBar;
  /**
   * Ionic uses this list for tabs without routes, and `tabBars` for bars that change their slot. The app has neither.
   */
  readonly tabs = [] as unknown as QueryList<never>;
  readonly tabBars = this.tabs;
}
