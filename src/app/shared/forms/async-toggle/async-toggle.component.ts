/*
 * A tap makes `requestChange` put the switch back and emit the opposite of the input, unless it
 * follows another too closely. The switch moves when the owner passes in the new value.
 */
import { Component, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DOUBLE_TAP_MS } from '@app/core/streams';

/** A switch that shows only the value of its input: a tap asks for the change, which may still fail. */
@Component({
  selector: 'qz-async-toggle',
  imports: [IonItem, IonToggle],
  template: `
    <ion-item [lines]="lines()">
      <ion-toggle
        [checked]="!!value()"
        [disabled]="disabled()"
        [justify]="justify()"
        (ionChange)="requestChange($event.target)"
      >
        <ng-content />
      </ion-toggle>
    </ion-item>
  `,
  styleUrl: './async-toggle.component.css',
})
export class AsyncToggleComponent {
  readonly value = input<boolean>();
  readonly disabled = input(false);
  readonly lines = input<IonItem['lines']>();
  readonly justify = input<IonToggle['justify']>();
  readonly qzChange = output<boolean>();

  /**
   * Lets the first tap through at any time, as the difference is then infinite.
   */
  private lastRequest = -Infinity;

  protected requestChange(toggle: EventTarget | null): void {
    const value = !!this.value();
    // The toggle has already flipped itself, and the binding wouldn't correct that while its value
    // stays the same.
    (toggle as HTMLIonToggleElement).checked = value;
    const now = Date.now();
    if (now - this.lastRequest > DOUBLE_TAP_MS) this.qzChange.emit(!value);
    // Dropped taps count too, so a rapid series yields one request.
    this.lastRequest = now;
  }
}
