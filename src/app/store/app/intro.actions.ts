import { createAction } from '@ngrx/store';

export const IntroActions = {
  introFinished: createAction('[INTRO] Finished'),
};
