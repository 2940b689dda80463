/*
 * Loads the packages of an event on init, turns them into offers with a button each, and leads on
 * from a tap. Offers come from the store, or from the packages input while the store has none. A
 * tap on a linked event goes to its performances; a tap on a package goes to its page, to a choice
 * of price category or straight to the reservation. Each of these navigations closes the modal
 * first and goes ahead only if that worked.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import type { ActivatedRoute } from '@angular/router';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventId, LinkedEvent, Package, PriceGroupId } from '@app/core/records';
import { PackageItemStatus, PackageItemType, toLinkedEvents } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { RouterService } from '@app/core/routing/router.service';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { DateDisplayPipe } from '@app/shared/pipes/date-display.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { injectSelect } from '@app/store/inject-select';
import { PackageActions } from '@app/store/package/package.actions';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { getPackageButtonLabels } from '../booking-button';
import { isAhead } from '../booking-rules';
import { injectChoosePriceCategory } from '../choose-price-category';

/** Shows how to get into an event that is not sold by itself: through other events, or in a package. */
@Component({
  selector: 'qz-event-package-info-modal',
  imports: [
    ContentStateComponent,
    DateDisplayPipe,
    DynamicHeaderDirective,
    ImageComponent,
    IonAvatar,
    IonButton,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './event-package-info-modal.component.html',
  styleUrl: './event-package-info-modal.component.css',
})
export class EventPackageInfoModalComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly choosePriceCategory = injectChoosePriceCategory();
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * Brings the entries into the LinkedEvent shape, from which openEvent takes the id.
   */
  readonly purchasableEvents = input([], { transform: toLinkedEvents });
  readonly eventId = input.required<EventId>();
  /** The route of the page under the modal; navigations are relative to it. */
  readonly route = input.required<ActivatedRoute>();
  /** Shown until the store knows the event's packages. */
  readonly packages = input<Package[]>([]);
  readonly isModal = input(false);

  /**
   * The selector is built inside a function, because the required eventId has no value yet while
   * the fields are initialised.
   */
  private readonly storedPackages = this.select(() =>
    PackageSelectors.selectPackagesForEvent(this.eventId()),
  );
  protected readonly isFetchingEvents = this.store.selectSignal(PackageSelectors.isFetchingEvents);
  /**
   * The two sources are not merged: a single stored package replaces the whole input list, and an
   * empty stored list falls back to it. Dates are shown only for a fixed package that is
   * available, so a sold-out one or one with selectable events goes without.
   */
  protected readonly offers = computed(() => {
    const stored = this.storedPackages();
    return (stored.length ? stored : this.packages()).map((pkg) => ({
      pkg,
      isAvailable: isAvailable(pkg),
      showsDates: isAvailable(pkg) && pkg.type === PackageItemType.FIX,
      button: getPackageButtonLabels(pkg, {
        texts: 'performance.package-info.modal.show',
        format: DateTime.DATETIME_MED,
      }),
    }));
  });

  /**
   * The earliest hook in which the required eventId can be read; in the constructor it would
   * throw.
   */
  ngOnInit(): void {
    this.store.dispatch(PackageActions.fetchPackagesForEvent({ eventId: this.eventId() }));
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  protected openEvent({ id }: LinkedEvent): void {
    void this.leaveFor('performances', id);
  }

  /**
   * The order of the checks matters. A package with three price groups whose presale is still
   * ahead leads to its own page and never asks for a category. After that, two or more groups
   * bring up the question, while none or one goes straight to the reservation.
   */
  protected continueToBooking(pkg: Package): void {
    if (isAhead(pkg.presalesStart)) {
      void this.leaveFor('package', pkg.id, PackageActions.openedPackageInfo({ pkg }));
    } else if (pkg.priceRuleGroups.length > 1) {
      void this.showPriceGroupRadio(pkg);
    } else {
      void this.reserve(pkg);
    }
  }

  /**
   * Undefined means that no category was chosen, and the modal then stays open. The comparison is
   * with undefined, so that an id of 0 would still count as a choice.
   */
  private async showPriceGroupRadio(pkg: Package): Promise<void> {
    const priceRuleGroupId = await this.choosePriceCategory(pkg);
    if (priceRuleGroupId !== undefined) await this.reserve(pkg, { priceRuleGroupId });
  }

  /**
   * The action is dispatched only once the modal has closed, so a repeated tap does not record it
   * twice. With the prefix '../' the commands for event 6 are '../', 'performances', 6, resolved
   * against the page's route.
   */
  private async leaveFor(page: string, id: number, event?: Action): Promise<void> {
    if (await this.isClosed()) {
      if (event) this.store.dispatch(event);
      const commands = [this.routerService.getPrefix(), page, id];
      void this.navController.navigateForward(commands, { relativeTo: this.route() });
    }
  }

  /**
   * The path is absolute and so needs no route to start from. State stays undefined if no category
   * was asked for.
   */
  private async reserve({ id }: Package, state?: { priceRuleGroupId: PriceGroupId }): Promise<void> {
    if (await this.isClosed()) {
      void this.navController.navigateForward(['/package-reservation', id], { state });
    }
  }

  /** A second tap finds the modal already closed, and must not lead on once more. */
  private isClosed(): Promise<boolean> {
    // A rejected dismiss becomes false. The callers drop their promises with void, so a rejection
    // would otherwise go unhandled.
    return this.modalController.dismiss().catch(() => false);
  }
}

/**
 * A const is not hoisted like a function, but it is first called when offers is computed, long
 * after the module has been evaluated. Every status except UNAVAILABLE counts as available.
 */
const isAvailable = ({ status }: Package) => status !== PackageItemStatus.UNAVAILABLE;
