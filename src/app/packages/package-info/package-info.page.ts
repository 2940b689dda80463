/*
 * Fetches the package named in the route and shows it from the store, together with its events and
 * a button that books it. `fetch` only starts the request and notes a failure; what is on screen
 * derives from the `pkg` signal, so an update from elsewhere in the store shows up as well. The
 * constructor attaches what follows from a package: another fetch after a sign-in, the check of
 * its partners, one tracking action, and a timer for a presale about to begin. A tap on the button
 * leads to a notice before the presale and to the reservation after it.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Actions, ofType } from '@ngrx/effects';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { exhaustMap, take, tap } from 'rxjs';
import { getPackageButtonLabels } from '@app/catalogue/booking-button';
import { isAhead } from '@app/catalogue/booking-rules';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import { localDate } from '@app/catalogue/local-date';
import { injectNotice } from '@app/core/overlays/inject-notice';
import { injectText } from '@app/core/overlays/inject-text';
import type { EventItem, IsoDate, Package, PackageId } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { createNotifier, filterNotNull } from '@app/core/streams';
import { atMoment$ } from '@app/core/streams/at-moment';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { ImageSliderComponent } from '@app/shared/media/image-slider/image-slider.component';
import { MonitoringActions } from '@app/store/app/monitoring.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { injectSelect } from '@app/store/inject-select';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageActions } from '@app/store/package/package.actions';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { eventsOf } from '../events-on-offer';
import { injectReservePackage } from '../inject-reserve-package';
import { PackageOverviewComponent } from '../package-overview/package-overview.component';
import { PackagePricelistComponent } from '../package-pricelist/package-pricelist.component';
import { PackageProvider } from '../package.provider';

const HOUR_MS = 3_600_000;

/** One package: what it offers and costs, and the way to its booking. */
@Component({
  selector: 'qz-page-package-info',
  imports: [
    BackgroundDirective,
    CalendarEventItemComponent,
    ContentStateComponent,
    FooterComponent,
    ImageSliderComponent,
    IonContent,
    IonHeader,
    PackageOverviewComponent,
    PackagePricelistComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './package-info.page.html',
  styleUrl: './package-info.page.css',
})
export class PackageInfoPage implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly text = injectText();
  private readonly packageProvider = inject(PackageProvider);
  private readonly openInTab = injectOpenInTab();
  private readonly showNotice = injectNotice();
  private readonly reserve = injectReservePackage();

  /**
   * The route supplies the initial value. Without an `id` in it this would be 0, as `Number(null)`
   * is.
   */
  readonly packageId = input<PackageId>(Number(inject(ActivatedRoute).snapshot.paramMap.get('id')));

  /** What a list knows of the package is shown at once. */
  protected readonly pkg = this.select(() => PackageSelectors.selectPackage(this.packageId()));
  /** Why there is no package, as long as there is none. */
  protected readonly lack = signal<ContentState>('loading');
  /**
   * Events are held back unless the package asks for a preview. A package that hasn't arrived yet
   * gives an empty list.
   */
  protected readonly events = computed(() => {
    const { showEventPreview, events } = this.pkg() ?? {};
    return showEventPreview ? eventsOf(events ?? []) : [];
  });

  private readonly presaleStarted = createNotifier();
  protected readonly button = computed(() => {
    // The label depends on the clock, which no signal reports. Without this dependency it would
    // stay as it was before the presale, since the package itself doesn't change at that moment.
    this.presaleStarted.listen();
    const pkg = this.pkg();
    return pkg && getPackageButtonLabels(pkg);
  });

  /**
   * `exhaustMap` ignores a call while the request before it is still running, so repeated taps
   * send nothing more. An error let through here would end the stream and leave later calls
   * without effect; a failure is therefore expected as an empty answer.
   */
  protected readonly fetch = rxMethod<void>(
    exhaustMap(() => {
      this.lack.set('loading');
      return this.packageProvider.fetchPackage$(this.packageId(), true).pipe(
        tap((pkg) => {
          // Success needs no entry here, because the page then has a package to show.
          if (!pkg) this.lack.set('failed');
        }),
      );
    }),
  );

  constructor() {
    // Hearts, promotions and lottery entries are a member's own.
    inject(Actions)
      .pipe(ofType(AuthActions.resetAfterAuth), takeUntilDestroyed())
      .subscribe(() => this.fetch());

    // Emits for each new package object, so the partners are checked again after a renewed fetch,
    // while `take(1)` keeps the tracking to one view per page.
    const pkg$ = toObservable(this.pkg).pipe(filterNotNull(), takeUntilDestroyed());
    pkg$.subscribe(({ events }) => this.checkPartners(events));
    pkg$.pipe(take(1)).subscribe((pkg) => this.store.dispatch(PackageActions.openedPackageInfo({ pkg })));

    // Runs again when the package changes. The cleanup drops the timer of the run before, so that
    // two can't announce the same presale.
    effect((onCleanup) => {
      const start = Date.parse(this.pkg()?.presalesStart ?? '');
      const wait = start - Date.now();
      // A missing date parses to NaN, which fails both comparisons, so the negated form returns
      // for it as well as for a start that is past or an hour or more away. With 30 minutes left,
      // `wait` is 1,800,000, below 3,600,000, and the timer is set.
      if (!(wait > 0 && wait < HOUR_MS)) return;
      // The moment to spare lets the presale begin in any case.
      const timer = atMoment$(start + 100).subscribe(() => this.startPresale());
      onCleanup(() => timer.unsubscribe());
    });
  }

  ngOnInit(): void {
    this.fetch();
  }

  protected bookPackage(pkg: Package): void {
    // Decided at the moment of the tap, so the choice doesn't rest on a label that may have been
    // computed earlier.
    if (isAhead(pkg.presalesStart)) void this.showPresaleStart(pkg.presalesStart);
    else void this.reserve(pkg);
  }

  protected openEventInfo({ id, selectedPerformance }: EventItem): void {
    // Events without a date are listed too, but there is no performance to lead to.
    if (!selectedPerformance) return;
    this.openInTab(['performancespackage', this.packageId(), id, selectedPerformance.id], {
      state: { fromPackageInfo: true },
      queryParams: { preloaded: true },
    });
  }

  private checkPartners(events: EventItem[] = []): void {
    if (!events.length) return;
    // One id per entry: an event delivered with two dates names its partner twice.
    const partnerIds = events.map(({ basicEventInfo }) => basicEventInfo.partnerId);
    this.store.dispatch(MonitoringActions.checkPartnerStatus({ partnerIds }));
  }

  private startPresale(): void {
    // Only makes the button compute its label again; the package isn't fetched anew.
    this.presaleStarted.notify();
    this.store.dispatch(showToast('performance.presaleStart', { duration: 2000 }));
  }

  private showPresaleStart(start?: IsoDate): Promise<void> {
    // Date and time each have a translated text of their own, and the two are joined into one line
    // for the notice.
    const text = (key: string, params: Record<string, string>) =>
      this.text(`performance.alert.presaleInFuture.${key}`, params);
    const date = text('text', { date: localDate(start, { dateStyle: 'long' }) });
    const time = text('at', { time: localDate(start, { timeStyle: 'short' }) });
    return this.showNotice({ subHeader: `${date} ${time}` });
  }
}
