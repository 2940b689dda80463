/*
 * Shows one query item as a button with its picture and title, and hands that item to the parent
 * when it is tapped. Until there is an item, a skeleton hidden from screen readers takes the
 * button's place, so there is nothing to tap. While its events are being fetched, the button is
 * disabled and a spinner replaces the title.
 */
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { QueryItem } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** A card that narrows the choice of events down, say to one genre. */
@Component({
  selector: 'qz-package-filter-item',
  imports: [CardModeDirective, ImageComponent, IonSpinner, SafeHtmlPipe, TranslatePipe],
  template: `
    @if (queryItem(); as item) {
      <button type="button" qzCardMode [disabled]="fetching()" (click)="qzSelect.emit(item)">
        <qz-img [src]="picture()" />
        <span class="overlay">
          @if (fetching()) {
            <ion-spinner [attr.aria-label]="'loading.labels.wait' | translate" />
          } @else {
            <strong [innerHTML]="item.title | safeHtml"></strong>
          }
        </span>
      </button>
    } @else {
      <div class="skeleton" aria-hidden="true"></div>
    }
  `,
  styleUrls: ['../../shared/skeleton.css', './package-filter-item.component.css'],
})
export class PackageFilterItemComponent {
  /** Missing while the list is still loading. */
  readonly queryItem = input<QueryItem>();
  /** Whether this item's events are being fetched. */
  readonly fetching = input(false, { transform: booleanAttribute });
  readonly qzSelect = output<QueryItem>();

  /**
   * `||` passes over an empty string too, so a missing item, an empty list of images and an empty
   * first entry all end at the default picture.
   */
  protected readonly picture = computed(
    () => this.queryItem()?.images?.[0] || 'assets/images/host/default_host_item.jpg',
  );
}
