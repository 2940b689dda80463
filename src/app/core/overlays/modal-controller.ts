import { Injectable } from '@angular/core';
import { ModalController as KitModalController } from '@ionic/angular/modal-controller';

/** The UI kit's controller. It brings the whole modal along, so the first page loads it on demand. */
@Injectable({ providedIn: 'root' })
export class ModalController extends KitModalController {}
