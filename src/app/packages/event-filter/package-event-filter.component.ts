import type { ElementRef } from '@angular/core';
import { Component, inject, input, output, viewChild } from '@angular/core';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, switchMap } from 'rxjs';
import { EventProvider } from '@app/catalogue/event.provider';
import type { Package, PackageItemId } from '@app/core/records';
import { defaultEventListFilter } from '@app/core/records';

/** Shorter texts would find too much. */
const SHORTEST_SEARCH = 3;

/** Searches the events that can fill a place of the package. The store holds what it finds. */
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
      (input)="field.value || clear()"
    />
  `,
  styleUrl: './package-event-filter.component.css',
})
export class PackageEventFilterComponent {
  private readonly eventProvider = inject(EventProvider);

  readonly packageItemId = input.required<PackageItemId>();
  readonly package = input.required<Package>();

  /** There is nothing to look for any more. */
  readonly qzReset = output();
  /** A search has begun. */
  readonly qzSearched = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly eventFilter = defaultEventListFilter();
  /** Only the latest search counts. */
  private readonly find = rxMethod<string | undefined>(
    switchMap((keywords) =>
      keywords
        ? this.eventProvider.fetchOther$({
            queryUri: '/events',
            queryData: {
              packageItemId: this.packageItemId(),
              keywords,
              applyuserregion: false,
              eventvisibility: ['QUERYITEM', 'PACKAGE'],
            },
            eventFilter: { ...this.eventFilter, regions: this.package().regions?.map(({ id }) => id) ?? [] },
          })
        : EMPTY,
    ),
  );

  constructor() {
    // The last place may have left its results.
    this.eventProvider.clearOther();
  }

  protected search(text: string): void {
    const keywords = text.trim();
    if (keywords.length < SHORTEST_SEARCH) return;
    this.qzSearched.emit();
    this.find(keywords);
  }

  /** Ends the search, whoever wants that. */
  clear(): void {
    this.field().nativeElement.value = '';
    this.find(undefined);
    this.eventProvider.clearOther();
    this.qzReset.emit();
  }
}
