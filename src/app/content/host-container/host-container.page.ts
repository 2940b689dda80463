/*
 * Follows one host, taken from the route, and gives the template what it needs to show that host's
 * events, calendar and details. The id is read once, so an instance belongs to one host for as
 * long as it lives. When the host first becomes known, the constructor reports it to the store as
 * clicked. The query item is built here from the sales channel's configuration rather than
 * fetched.
 */
import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, take } from 'rxjs';
import { CalendarPage } from '@app/catalogue/calendar/calendar.page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { QueryItem } from '@app/core/records';
import { ActionType } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { TabsModule } from '@app/shared/tabs/simple-tabs/tabs.module';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { EventListPage } from '../event-list/event-list.page';
import { followHost } from '../follow-host';
import { HostDetailPage } from '../host-detail/host-detail.page';

/** The page of a host: its events, their calendar, and what there is to know about it. */
@Component({
  selector: 'qz-host-container',
  imports: [
    BackgroundDirective,
    CalendarPage,
    DynamicHeaderDirective,
    EventListPage,
    HostDetailPage,
    IonContent,
    IonHeader,
    TabsModule,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './host-container.page.html',
  styles: `
    :host {
      --qz-column: var(--qz-wide-column);
    }

    #calendar {
      --qz-column: var(--qz-reading-column);
    }

    qz-tabs {
      flex: 1;
      min-height: 0;
      background: var(--ion-background-color);
    }
  `,
})
export class HostContainerPage implements ViewDidEnter {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The snapshot doesn't follow later changes of the route. A missing parameter is null, which
   * Number turns into 0.
   */
  protected readonly hostId = Number(inject(ActivatedRoute).snapshot.paramMap.get('hostId'));
  /**
   * followHost takes a signal, so the fixed id is wrapped in one that never changes.
   */
  protected readonly host = followHost(signal(this.hostId)).host;
  protected readonly pageConfig = computed(() => this.saleschannelConfig().APP_CONFIG.pages.host);
  /** Drawing three pages during the transition would make it stutter. */
  protected readonly didEnter = signal(false);

  /** All that the host plays, whichever region is selected. */
  protected readonly queryItem: QueryItem = {
    id: 1,
    uri: '/queryitem/client',
    actionType: ActionType.EventAction,
    appRoute: 'events',
    queryUri: '/events',
    queryData: {
      salesChannelKey: this.saleschannelConfig().SALESCHANNEL,
      durationDays: 1000,
      stretchDates: false,
      basic: true,
      applyuserregion: false,
      limit: 20,
      eventstate: ['FULL', 'ACTIVE'],
      eventvisibility: ['QUERYITEM'],
      sortOrder: 'BEGIN',
    },
  };

  /**
   * The host may be undefined at first, and its signal may change again later. filter skips the
   * empty values and take(1) ends the stream after the first host, so an update of the same host
   * isn't counted as another click. toObservable and takeUntilDestroyed need the injection context
   * that the constructor provides.
   */
  constructor() {
    const store = inject(Store);
    toObservable(this.host)
      .pipe(filter(Boolean), take(1), takeUntilDestroyed())
      .subscribe((host) => store.dispatch(HostsActions.clicked({ host })));
  }

  /**
   * Ionic calls this after each transition to the page has finished. The signal is never set back,
   * so what it has let through stays when the user leaves and returns.
   */
  ionViewDidEnter(): void {
    this.didEnter.set(true);
  }
}
