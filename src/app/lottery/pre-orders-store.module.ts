import { NgModule } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { preOrdersReducer } from '@app/store/pre-orders/pre-orders.reducer';
import { PreOrdersEffects } from './pre-orders.effects';

/** The lottery's slice and its effects. They join the store when the lottery is first opened. */
@NgModule({ providers: [provideState('preOrders', preOrdersReducer), provideEffects(PreOrdersEffects)] })
export class PreOrdersStoreModule {}
