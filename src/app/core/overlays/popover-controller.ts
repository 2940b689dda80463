import { Injectable } from '@angular/core';
import { PopoverController as IonicPopoverController } from '@ionic/angular/popover-controller';

/** Ionic's `PopoverController`, provided in the root without being part of the first script. */
@Injectable({ providedIn: 'root' })
export class PopoverController extends IonicPopoverController {}
