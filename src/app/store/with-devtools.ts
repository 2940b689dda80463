import { signalStoreFeature, watchState, withHooks } from '@ngrx/signals';

/** The browser extension that shows what NgRx's own store holds. */
interface StateInspector {
  connect(options: { name: string }): { send(action: { type: string }, state: unknown): void };
}

const states: Record<string, unknown> = {};
let connection: ReturnType<StateInspector['connect']> | undefined;

/** Shows a page's store in the Redux DevTools under this name, where the browser has them. */
export function withDevtools(name: string) {
  return signalStoreFeature(
    withHooks({
      onInit(store) {
        const inspector = (window as { __REDUX_DEVTOOLS_EXTENSION__?: StateInspector })
          .__REDUX_DEVTOOLS_EXTENSION__;
        if (!inspector) return;
        connection ??= inspector.connect({ name: 'Page stores' });
        watchState(store, (state) => {
          states[name] = state;
          connection?.send({ type: name }, { ...states });
        });
      },
      onDestroy() {
        delete states[name];
      },
    }),
  );
}
