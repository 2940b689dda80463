import { createAction, props } from '@ngrx/store';
import type { Cookies } from '@app/core/records';

export const CookiesActions = {
  setCookies: createAction('[Cookies] Set Cookies', props<{ cookies: Cookies }>()),
};
