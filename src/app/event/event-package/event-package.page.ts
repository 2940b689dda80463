/*
 * Wraps the event page for an event inside a package: it requests that event, reacts to the
 * answer, and decides where booking leads. The subscription to the answer is set up in a field,
 * before the constructor dispatches the request. An answer with an event leads to a check of its
 * partner, and one without leads to a notice and off the page. Booking runs separately and depends
 * on how the user got here.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillLeave } from '@ionic/angular';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { isAhead } from '@app/catalogue/booking-rules';
import { injectNotice } from '@app/core/overlays/inject-notice';
import type { EventItem, Package } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { RouterService } from '@app/core/routing/router.service';
import { injectReservePackage } from '@app/packages/inject-reserve-package';
import { MonitoringActions } from '@app/store/app/monitoring.actions';
import { PackageActions } from '@app/store/package/package.actions';
import { EventPage } from '../event/event.page';

/** An event as a part of a package: its own page, whose footer books the package. */
@Component({
  selector: 'qz-event-package-page',
  imports: [EventPage],
  template: `<qz-event-page class="ion-page" (qzBookPackage)="bookPackage($event)" />`,
})
export class EventPackagePage implements ViewWillLeave {
  private readonly store = inject(Store);
  private readonly routerService = inject(RouterService);
  private readonly openInTab = injectOpenInTab();
  private readonly showNotice = injectNotice();
  private readonly reserve = injectReservePackage();

  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  /**
   * Stays a string, since it is compared with the id in the answer. A missing parameter becomes
   * undefined.
   */
  private readonly performanceId = this.params.get('performanceId') ?? undefined;
  /**
   * The router knows the current navigation only while it is under way, so this has to be read
   * during construction. Without a state, as after a link or a reload, the result is false.
   */
  private readonly fromPackageInfo =
    inject(Router).currentNavigation()?.extras.state?.['fromPackageInfo'] === true;

  /**
   * Takes the first answer for this performance. The filter stands before `take(1)`, because
   * otherwise an answer for another performance, say '702' on the page of '701', would end the
   * subscription. Without an argument `takeUntilDestroyed` needs an injection context, which a
   * field initialiser provides.
   */
  private readonly answer = inject(Actions)
    .pipe(
      ofType(PackageActions.fetchPerformanceForPackageSuccess),
      filter(({ performanceId }) => performanceId === this.performanceId),
      take(1),
      takeUntilDestroyed(),
    )
    .subscribe(({ eventItem }) => this.takeAnswer(eventItem));

  constructor() {
    const { performanceId } = this;
    // Route parameters are strings, so '12' becomes 12. A missing one would become 0, as
    // `Number(null)` does.
    const [packageId, eventId] = [Number(this.params.get('packageId')), Number(this.params.get('eventId'))];
    const queryData = {
      eventId,
      performanceId,
      basic: true,
      additional: true,
      details: true,
      recommendationImpact: true,
      performanceinfo: true,
    };
    // Comes last, when the subscription above already listens, so even an immediate answer isn't
    // missed.
    this.store.dispatch(PackageActions.fetchPerformanceForPackage({ packageId, eventId, queryData }));
  }

  /** Ionic keeps the page alive below the next one, where its notice would make no sense. */
  ionViewWillLeave(): void {
    // This ends the subscription for good. After an answer it changes nothing, as `take(1)` has
    // completed it by then.
    this.answer.unsubscribe();
  }

  /**
   * Without a package, as long as it hasn't arrived, the call does nothing. Package 12 goes
   * straight to the reservation only if the user came from its page and its presale isn't still
   * ahead; otherwise the path is 'package', 12.
   */
  protected bookPackage(pkg?: Package): void {
    if (!pkg) return;
    // The package's own page comes first for those who haven't seen it, as after a link.
    if (!this.fromPackageInfo || isAhead(pkg.presalesStart)) this.openInTab(['package', pkg.id]);
    else void this.reserve(pkg);
  }

  /** `eventItem` is null for an event that can't be booked in the package any more. */
  private takeAnswer(eventItem: EventItem | null): void {
    if (!eventItem) return void this.leave();
    const { partnerId } = eventItem.basicEventInfo;
    this.store.dispatch(MonitoringActions.checkPartnerStatus({ partnerIds: [partnerId] }));
  }

  /**
   * The notice is awaited first, so that the user reads the reason on the page it is about and not
   * on the one below.
   */
  private async leave(): Promise<void> {
    await this.showNotice({ subHeader: 'performance.not-bookable.event-past' });
    await this.routerService.leavePages(1);
  }
}
