import { createReducer, on } from '@ngrx/store';
import type { SessionConfig } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { IntroActions } from './intro.actions';

/** The settings that arrive with the session; only the waiting room may be missing. */
type AppConfig = Required<Omit<SessionConfig, 'queueItConfig'>> & Pick<SessionConfig, 'queueItConfig'>;

export interface AppState {
  introFinished: boolean;
  config: AppConfig;
}

const initialAppState: AppState = {
  introFinished: false,
  config: {
    availableImageDimensionTypes: [],
    availableRegions: [],
    referralActive: false,
    verifiedEmailRequired: false,
    showAppInbox: false,
  },
};

export const appReducer = createReducer(
  initialAppState,
  on(IntroActions.introFinished, (state) => ({ ...state, introFinished: true })),
  on(AuthActions.requestCookiesSuccess, (state, { config }) => ({
    ...state,
    config: { ...state.config, ...config, showAppInbox: config?.showAppInbox === true },
  })),
);
