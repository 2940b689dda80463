import { inject, Injectable } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptLoader } from './script-loader';

/** What the app uses of the service's browser library. */
export interface StudentVerificationLibrary {
  loadInlineIframe(container: HTMLElement, address: string): StudentVerificationFrame;
}

export interface StudentVerificationFrame {
  setViewModel(person: { firstName?: string; lastName?: string }): void;
  on(
    event: 'ON_VERIFICATION_READY' | 'ON_VERIFICATION_STEP_CHANGE',
    listener: (state: VerificationState) => void,
  ): void;
}

export interface VerificationState {
  /** "success", "error", or one of the steps on the way there. */
  currentStep: string;
}

/** The outside service that knows who is a student. */
@Injectable({ providedIn: 'root' })
export class StudentVerificationPort {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);

  /** The browser uses the library's two files only when they have the configured digests. */
  async load(): Promise<StudentVerificationLibrary> {
    const { script, styleSheet } = this.service;
    await Promise.all([
      this.scripts.load(script.url, script.integrity),
      this.scripts.loadStyleSheet(styleSheet.url, styleSheet.integrity),
    ]);
    const { sheerId } = window as { sheerId?: StudentVerificationLibrary };
    if (!sheerId) throw new Error('The script of the student verification has brought no library.');
    return sheerId;
  }

  /** Where the programme checks people. The parameters say whom and what for. */
  getAddress(programId: string, parameters: Record<string, string>): string {
    const path = `${this.service.url}/verify/${encodeURIComponent(programId)}/`;
    const address = new URL(path, document.baseURI);
    address.search = new URLSearchParams(parameters).toString();
    return address.href;
  }

  private get service() {
    const { studentVerification } = this.saleschannelConfig().services;
    if (!studentVerification) throw new Error('This edition has no student verification.');
    return studentVerification;
  }
}
