/*
 * Describes documents with texts in both languages and turns one of them into the app's
 * `IdDocumentType` for a single language. The constants are plain shared data. `toIdDocumentType`
 * builds a new object from one of them, picks the language for its texts and packs each labelled
 * part into a JSON string that describes a form field. Settings without text, such as the
 * verification mode, pass through as they are.
 */
import type { IdDocumentType } from '../../src/app/core/records/index.ts';
import { VerificationMode } from '../../src/app/core/records/subscription.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';

/** How people prove their right to a membership. */
export type Proof = Omit<IdDocumentType, 'name' | 'documentParts'> & {
  name: Localized;
  parts?: ProofPart[];
};

interface ProofPart {
  key: string;
  /** The label of the part's field, if a form asks for it. */
  label?: Localized;
  /**
   * Takes effect only together with `label`, since a part without a label gets no field.
   */
  isDate?: boolean;
}

export const DATE_OF_BIRTH = 'dateOfBirth';

/** The number on a letter that invites somebody to become a member. */
export const invitation: Proof = {
  id: 1,
  name: { de: 'Einladung', en: 'Invitation' },
  verificationMode: VerificationMode.FORM,
  parts: [
    {
      key: 'invitationNumber',
      label: { de: 'Nummer auf deiner Einladung', en: 'Number on your invitation' },
    },
  ],
};

export const identityCard: Proof = {
  id: 2,
  name: { de: 'Ausweis', en: 'Identity card' },
  icon: '/images/icons/id-card',
  verificationMode: VerificationMode.PICTURE,
  parts: [{ key: 'IDFRONT' }, { key: 'IDBACK' }],
};

export const youthCard: Proof = {
  id: 3,
  name: { de: 'Jugendkarte', en: 'Youth card' },
  icon: '/images/icons/qr-code',
  verificationMode: VerificationMode.QR,
  parts: [{ key: 'QR_CODE' }],
};

export const trainingCertificate: Proof = {
  id: 4,
  name: { de: 'Ausbildung', en: 'Training' },
  icon: '/images/icons/ribbon',
  verificationMode: VerificationMode.FORM,
  parts: [
    { key: 'school', label: { de: 'Schule oder Betrieb', en: 'School or company' } },
    { key: 'certificateNumber', label: { de: 'Nummer des Nachweises', en: 'Number of the certificate' } },
    { key: DATE_OF_BIRTH, label: { de: 'Geburtsdatum', en: 'Date of birth' }, isDate: true },
  ],
};

export const studentStatus: Proof = {
  id: 5,
  name: { de: 'Studium', en: 'University' },
  icon: '/images/icons/school',
  verificationMode: VerificationMode.SHEER_ID,
  externalProgramId: 'lakmora-u27',
};

/**
 * A part without a label, such as `IDFRONT`, keeps its key but has `formFieldConfig` undefined.
 * `DATE_OF_BIRTH` in English becomes a required field of type `datetime`, with `date` as the inner
 * type and "Date of birth" as its label. A proof without parts gets an empty list.
 */
export const toIdDocumentType = (
  { name, parts = [], ...proof }: Proof,
  language: Language,
): IdDocumentType => ({
  ...proof,
  name: inLanguage(name, language),
  documentParts: parts.map(({ key, label, isDate }) => ({
    key,
    formFieldConfig:
      label &&
      JSON.stringify({
        key,
        type: isDate ? 'datetime' : 'input',
        props: { label: inLanguage(label, language), type: isDate ? 'date' : 'text', required: true },
      }),
  })),
});
