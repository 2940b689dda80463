import { NgComponentOutlet } from '@angular/common';
import type { OnInit, Type } from '@angular/core';
import { Component, input, signal } from '@angular/core';
import type { ContentState } from '../content-state/content-state.component';
import { ContentStateComponent } from '../content-state/content-state.component';

/**
 * For the `@error` block of a `@defer`. Angular never repeats a failed download, and would leave the part out of every
 * further page until the app restarts.
 */
@Component({
  selector: 'qz-download-again',
  imports: [ContentStateComponent, NgComponentOutlet],
  template: `
    @if (component(); as component) {
      <ng-container *ngComponentOutlet="component; inputs: inputs()" />
    } @else {
      <qz-content-state [state]="state()" (retry)="download()" />
    }
  `,
})
export class DownloadAgainComponent implements OnInit {
  readonly load = input.required<() => Promise<Type<unknown>>>();
  readonly inputs = input<Record<string, unknown>>({});

  protected readonly component = signal<Type<unknown> | undefined>(undefined);
  protected readonly state = signal<ContentState>('loading');

  ngOnInit(): void {
    this.download().catch(() => undefined);
  }

  /** After a tap, a failure is also left to `DownloadFailureService`, which knows whether another try is of any use. */
  protected async download(): Promise<void> {
    this.state.set('loading');
    try {
      this.component.set(await this.load()());
    } catch (error) {
      this.state.set('failed');
      throw error;
    }
  }
}
