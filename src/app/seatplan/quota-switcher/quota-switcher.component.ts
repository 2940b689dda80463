/*
 * Lets the customer pick one of a performance's quotas, or its regular seats, from a details
 * element that folds up after the choice. The functions of quota-options derive what is on offer
 * from the inputs. A tap goes through selectQuotaHandler, which closes the list, emits the choice
 * to the parent and shows it at once. From then on the parent's selectedQuota and fetching decide
 * whether the shown choice stays.
 */
import type { ElementRef } from '@angular/core';
import { Component, computed, input, linkedSignal, output, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import { closeByBackButton } from '@app/core/overlays/close-by-back-button';
import type { EventId, Performance, Quota } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { ClickOutsideDirective } from '@app/shared/directives/click-outside.directive';
import type { QuotaChoice } from '../quota-choice';
import { availableQuotas, hasOtherSeats, hasRegularSeats } from '../quota-options';

/** Switches between the quotas of a performance and its regular seats. */
@Component({
  selector: 'qz-quota-switcher',
  imports: [ClickOutsideDirective, IonIcon, TranslatePipe],
  templateUrl: './quota-switcher.component.html',
  styleUrl: './quota-switcher.component.css',
})
export class QuotaSwitcherComponent {
  readonly quotas = input<readonly Quota[]>([]);
  readonly selectedQuota = input<Quota>();
  readonly eventId = input<EventId>();
  readonly performance = input<Performance>();
  /** The quotas are on their way, or the last choice is being checked. */
  readonly fetching = input(false);

  readonly selectQuota = output<QuotaChoice>();

  private readonly section = viewChild<ElementRef<HTMLDetailsElement>>('section');

  /** The chosen quota. A tapped one shows at once, while the back end checks whether the customer may have it. */
  protected readonly optimisticallySelectedQuota = linkedSignal<
    { selected?: Quota; isChecking: boolean },
    Quota | undefined
  >({
    // Each change of either input builds a new object and so runs the computation again. With A
    // selected and B tapped, B stays while fetching is true. When fetching ends, the input wins: B
    // if the parent took it over, A if it did not.
    source: () => ({ selected: this.selectedQuota(), isChecking: this.fetching() }),
    computation: ({ selected, isChecking }, previous) => (isChecking && previous ? previous.value : selected),
  });
  protected readonly availableQuotas = computed(() => availableQuotas(this.quotas(), this.performance()));
  protected readonly hasRegularSeats = computed(() => hasRegularSeats(this.performance()));
  protected readonly hasChoice = computed(() =>
    hasOtherSeats(this.quotas(), this.performance(), this.optimisticallySelectedQuota()?.id),
  );

  constructor() {
    addIcons({ chevronDown });
    // Whether the list is open is read from the element at the moment of the press, because the
    // browser toggles it without any signal here.
    closeByBackButton(
      () => !!this.section()?.nativeElement.open,
      () => this.close(),
    );
  }

  protected selectQuotaHandler(quota?: Quota): void {
    this.close();
    // The button that was pressed is out of sight.
    this.section()?.nativeElement.querySelector('summary')?.focus();
    const [eventId, performance] = [this.eventId(), this.performance()];
    // Without an event or a performance the list still closes, but nothing is emitted and the
    // shown choice stays as it was.
    if (eventId === undefined || !performance) return;
    // A call without a quota means the regular seats, which go out as NO_QUOTA.
    this.selectQuota.emit({ quotaId: quota?.id ?? NO_QUOTA, eventId, performance });
    this.optimisticallySelectedQuota.set(quota);
  }

  protected close(): void {
    const section = this.section()?.nativeElement;
    if (section) section.open = false;
  }
}
