/*
 * Shows a package's title, its subtitle if it has one and a short extract of its description, with
 * a button that opens the longer text in a modal. The extract is the short description, or else
 * the description cut by the truncate pipe with a limit of 180. A package with neither text shows
 * no description block and no button.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Html, Package } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { injectOpenModal } from '@app/store/overlays/open-modal';

/** What a package is about, in the look of an event's overview. */
@Component({
  selector: 'qz-package-overview',
  imports: [SafeHtmlPipe, TranslatePipe, TruncatePipe],
  template: `
    @let details = package();
    <div>
      <h1>{{ details.title }}</h1>
      @if (details.subtitle; as subtitle) {
        <div class="subtitle" [innerHTML]="subtitle | safeHtml"></div>
      }
    </div>
    @if (details.description || details.shortDescription; as description) {
      <div class="description">
        <h2>{{ 'performance.readdescription' | translate }}</h2>
        <div
          class="excerpt"
          [innerHTML]="details.shortDescription || (description | truncate: [180]) | safeHtml"
        ></div>
        <button type="button" class="more" (click)="openDescription(description)">
          {{ 'button.readmore' | translate }}
        </button>
      </div>
    }
  `,
  styleUrls: ['../../event/excerpt.css', '../../event/event-overview/event-overview.component.css'],
})
export class PackageOverviewComponent {
  private readonly openModal = injectOpenModal();

  readonly package = input.required<Package>();

  /**
   * `text` is the uncut `description || shortDescription` from the template, so a package with
   * only a short description opens that same text again. The modal's component is imported inside
   * the callback, which keeps its code out of this component's own imports until it is needed.
   */
  protected openDescription(text: Html): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('@app/shared/components/text-modal/text-modal.component')).TextModalComponent,
      componentProps: { heading: 'performance.description', text },
    }));
  }
}
