import { createReducer } from '@ngrx/store';
import { Map } from 'immutable';
import type { CartPreferences, PerformanceId } from '@app/core/records';

export interface CartState {
  /** The cart under the seat plan is folded. */
  collapsed: boolean;
  cartPreferences: Map<PerformanceId, CartPreferences>;
}

export const initialCartState: CartState = { collapsed: true, cartPreferences: Map() };

export const cartReducer = createReducer(initialCartState);
