/*
 * Draws nothing of its own: the module bootstraps it, and it holds the shell.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { AppFactoryComponent } from './app-factory.component';

@Component({
  selector: 'qz-root',
  imports: [AppFactoryComponent],
  template: `<qz-app-factory />`,
  encapsulation: ViewEncapsulation.None,
})
export class AppRootComponent {}
