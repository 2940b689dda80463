import { NgModule } from '@angular/core';
import { provideState } from '@ngrx/store';
import { preOrdersReducer } from './pre-orders.reducer';

/** The lottery's slice. It joins the store when the lottery is first opened. */
@NgModule({ providers: [provideState('preOrders', preOrdersReducer)] })
export class PreOrdersStoreModule {}
