/*
 * Draws one event as a button with its picture and name. A tap sends the event itself to the
 * parent, which decides where it leads.
 */
import { Component, input, output } from '@angular/core';
import type { LinkedEvent } from '@app/core/records';
import { DEFAULT_PICTURE } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

@Component({
  selector: 'qz-linked-event',
  imports: [ImageComponent, SafeHtmlPipe],
  template: `
    <button type="button" (click)="openEvent()">
      <qz-img alt="Event image" shape="rounded" [src]="event().image?.src || defaultPicture" />
      <strong [innerHTML]="event().name | safeHtml"></strong>
    </button>
  `,
  styleUrl: './linked-event.component.css',
})
export class LinkedEventComponent {
  readonly event = input.required<LinkedEvent>();
  readonly qzClick = output<LinkedEvent>();

  /**
   * A template reaches only members of its class, hence this copy of the constant. The || there
   * picks it for an empty src as well as a missing one.
   */
  protected readonly defaultPicture = DEFAULT_PICTURE;

  protected openEvent(): void {
    this.qzClick.emit(this.event());
  }
}
