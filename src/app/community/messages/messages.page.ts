/*
 * Shows the two message lists as tabs, each labelled with its number of new messages. On creation
 * the page hands both lists to fetchUnlessLoaded and picks the first tab from the state of the
 * navigation that led here. After that the tabs and their lists work by themselves, with the store
 * as the state they share.
 */
import { Component, computed, ElementRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { TabsModule } from '@app/shared/tabs/simple-tabs/tabs.module';
import { messageLists } from '@app/store/messages/message-lists';
import { fetchUnlessLoaded } from '../fetch-inbox';
import { MessageListComponent } from './message-list.component';

/** The customer's inbox. */
@Component({
  selector: 'qz-messages',
  imports: [
    DynamicHeaderDirective,
    IonHeader,
    MessageListComponent,
    TabsModule,
    ToolbarComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header class="ion-no-border">
      <qz-toolbar>{{ 'messages.all' | translate }}</qz-toolbar>
    </ion-header>

    <qz-tabs [initialValue]="initialList" (qzSelect)="toolbar.refreshState('#' + $event)">
      <qz-tabs-toolbar
        #toolbar="qzDynamicHeader"
        class="page-column"
        qzDynamicHeader
        [config]="tabsButtonConfig()"
        [scrollContainer]="['#messages', '#recommendations']"
        [scope]="element"
      >
        @for (list of lists; track list.name) {
          <qz-tab-button [value]="list.name">
            {{ 'messages.' + list.name | translate }}
            @if (list.countNew(); as count) {
              ({{ count }})
            }
          </qz-tab-button>
        }
      </qz-tabs-toolbar>
      <qz-tabs-container>
        @for (list of lists; track list.name) {
          <qz-tab [value]="list.name"><qz-message-list [name]="list.name" /></qz-tab>
        }
      </qz-tabs-container>
    </qz-tabs>
  `,
  styles: `
    qz-tabs {
      flex: 1;
      min-height: 0;
      background: var(--ion-background-color);
    }
  `,
})
export class MessagesPage {
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * A sales channel may have no settings for this page. The result is undefined then.
   */
  protected readonly tabsButtonConfig = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.messages?.tabsButtonConfig,
  );
  /**
   * Built once, as each count is a signal that changes by itself. The literal names let the
   * compiler check the index into messageLists and the input of the list. A count of 0 is falsy,
   * so the template leaves out the brackets.
   */
  protected readonly lists = (['messages', 'recommendations'] as const).map((name) => ({
    name,
    countNew: this.store.selectSignal(messageLists[name].selectCountNew),
  }));
  /**
   * The router knows the current navigation only while it is running, so this must be read during
   * creation and not later. Without a state, as after a reload, the page opens with the messages.
   */
  protected readonly initialList =
    inject(Router).currentNavigation()?.extras.state?.['filter'] === 'recommendations'
      ? 'recommendations'
      : 'messages';

  constructor() {
    // Covers both lists, whichever tab is in front. Note that forEach also passes the index and
    // the array, which a second parameter of the function would receive.
    Object.values(messageLists).forEach(fetchUnlessLoaded);
  }
}
