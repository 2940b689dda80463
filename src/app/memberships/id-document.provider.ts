import { Injectable } from '@angular/core';
import type { IdDocument, IdDocumentType } from '@app/core/records';

/** Collects the parts of a proof. */
@Injectable({ providedIn: 'root' })
export class IdDocumentProvider {
  /** Photos or codes, one part after the other. Rejects when the user cancels one of them. */
  createIDDocuments(_documentType: IdDocumentType): Promise<IdDocument[]> {
    return Promise.reject(new Error('Not yet'));
  }

  createIDDocumentsFromForm(
    _documentType: IdDocumentType,
    _formValue: Record<string, unknown>,
  ): IdDocument[] {
    return [];
  }
}
