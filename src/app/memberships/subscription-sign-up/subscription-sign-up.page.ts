import { Location } from '@angular/common';
import type { OnDestroy, OnInit } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter, ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import type { Subscription as Listener } from 'rxjs';
import { catchError, EMPTY, firstValueFrom, pipe, switchMap, tap, timeout } from 'rxjs';
import type { ObtainedUser } from '@app/checkout/obtain-other-user/obtain-other-user.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type {
  IdDocument,
  IdDocumentType,
  Promotion,
  QueryItem,
  SubscriptionId,
  SubscriptionSignUpState,
  SubscriptionView,
  User,
} from '@app/core/records';
import {
  asHtml,
  ErrorContext,
  SubscriptionMembershipState,
  SubscriptionState,
  VerificationMode,
} from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { CloseButtonComponent } from '@app/shared/components/close-button/close-button.component';
