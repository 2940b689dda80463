import type { ElementRef } from '@angular/core';
import { Component, inject, input, output, signal, viewChild } from '@angular/core';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { EMPTY, finalize, switchMap, tap } from 'rxjs';
import { EventProvider } from '@app/catalogue/event.provider';
import type { EventItem, Package, PackageItemId } from '@app/core/records';
import { defaultEventListFilter } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';

/** Shorter texts would find too much. */
const SHORTEST_SEARCH = 3;

/**
 * Searches the events that can fill a place of the package, and keeps them: in the store, other lists may take their
 * place.
 */
@Component({
  selector: 'qz-package-event-filter',
  imports: [TranslatePipe],
  template: `
    @let label = 'button.search' | translate;
    <input
      #field
      type="search"
      enterkeyhint="search"
      autocomplete="off"
      [attr.aria-label]="label"
      [placeholder]="label"
      (change)="search(field.value)"
      (keyup.enter)="search(field.value)"
      (input)="field.value || clear()"
    />
  `,
  styleUrl: './package-event-filter.component.css',
})
export class PackageEventFilterComponent {
  private readonly store = inject(Store);
  private readonly eventProvider = inject(EventProvider);

  readonly packageItemId = input.required<PackageItemId>();
  readonly package = input.required<Package>();

  /** The user has cleared the search. */
  readonly qzReset = output();
  /** A search has begun. */
  readonly qzSearched = output();

  readonly found = signal<readonly EventItem[]>([]);
  readonly isSearching = signal(false);

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly eventFilter = defaultEventListFilter();
  /** What is shown or on its way. The field reports the same text when it is entered and when it is left. */
  private keywords = '';
  /** Only the latest search counts. */
  private readonly find = rxMethod<string>(
    switchMap((keywords) => (keywords ? this.find$(keywords) : EMPTY)),
  );

  /** Ends the search, whoever wants that. */
  clear(): void {
    this.field().nativeElement.value = '';
    this.forget();
  }

  protected search(text: string): void {
    const keywords = text.trim();
    if (keywords === this.keywords) return;
    if (keywords.length < SHORTEST_SEARCH) return this.forget();
    this.keywords = keywords;
    this.qzSearched.emit();
    this.find(keywords);
  }

  private find$(keywords: string): Observable<unknown> {
    const queryData = {
      packageItemId: this.packageItemId(),
      keywords,
      basic: true,
      additional: true,
      applyuserregion: false,
      eventvisibility: ['QUERYITEM', 'PACKAGE'],
    };
    this.isSearching.set(true);
    const regions = this.package().regions?.map(({ id }) => id) ?? [];
    return this.eventProvider
      .fetchOther$({ queryUri: '/events', queryData, eventFilter: { ...this.eventFilter, regions } })
      .pipe(
        tap((answer) => {
          if (answer) return this.found.set(answer.items);
          this.store.dispatch(showToast('loading.failed'));
          this.forget();
        }),
        finalize(() => this.isSearching.set(false)),
      );
  }

  private forget(): void {
    this.keywords = '';
    this.find('');
    this.found.set([]);
    this.qzReset.emit();
  }
}
