/*
 * Draws one video as a list row: the poster with a play icon, a translated caption, and the name
 * rendered as HTML. A click on the row emits the id of the video and does nothing else, so the
 * parent has to react to the output and load the player itself.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { play } from 'ionicons/icons';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import type { BrightcoveVideo } from '../brightcove/brightcove.service';
import { ImageComponent } from '../image/image.component';

/** A video of a partner in a list. The page around it has the player. */
@Component({
  selector: 'qz-brightcove-video-element',
  imports: [ImageComponent, IonIcon, IonItem, IonLabel, SafeHtmlPipe, TranslatePipe],
  template: `
    <ion-item button lines="none" [detail]="false" (click)="qzOpenPlayer.emit(video().id)">
      <div slot="start">
        <qz-img [src]="video().poster" [alt]="'performance.thumbnail' | translate" />
        <ion-icon name="play" aria-hidden="true" />
      </div>
      <ion-label>
        <p class="kind">{{ 'performance.video' | translate }}</p>
        <p class="name" [innerHTML]="video().name | safeHtml"></p>
      </ion-label>
    </ion-item>
  `,
  styleUrl: './brightcove-video-element.component.css',
})
export class BrightcoveVideoElementComponent {
  readonly video = input.required<BrightcoveVideo>();
  readonly qzOpenPlayer = output<string>();

  constructor() {
    // The template refers to the icon by the name "play" alone. Registering the drawing in the
    // constructor makes it known before the first render looks it up.
    addIcons({ play });
  }
}
