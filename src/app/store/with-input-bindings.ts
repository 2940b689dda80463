import type { Signal } from '@angular/core';
import { effect } from '@angular/core';
import { patchState, signalStoreFeature, withMethods, withState } from '@ngrx/signals';

/** Lets a page's store follow the inputs of its page, under the names that both give them. */
export function withInputBindings<State extends object>(initialState: State | (() => State)) {
  return signalStoreFeature(
    withState(typeof initialState === 'function' ? initialState : () => initialState),
    withMethods((store) => ({
      /** Call it in the constructor of the page; the binding ends with the page. */
      bindInputs(inputs: { [Name in keyof State]?: Signal<State[Name]> }): void {
        effect(() => {
          const names = Object.keys(inputs) as (keyof State)[];
          const values = Object.fromEntries(names.map((name) => [name, inputs[name]?.()])) as Partial<State>;
          patchState(store, values);
        });
      },
    })),
  );
}
