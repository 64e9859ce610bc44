/*
 * Tests which letters `ShownLettersService` hands on to be marked, and when it asks for the list
 * again. The documents handler is a stub that notes each id, together with whether the list was
 * already asked for at that moment.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { letter } from '../../../testing/papers';
import { startTestApp } from '../../../testing/test-app';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { StopLoadDocuments, UserLoggedOut } from '../../core/session-state/session.actions';
import { SessionState } from '../../core/session-state/session.state';
import { DocumentsHandlerService } from './documents-handler.service';
import { ShownLettersService, provideShownLetters } from './shown-letters.service';

describe('ShownLettersService', () => {
  function start() {
    const marked: string[] = [];
    const isAsked: boolean[] = [];
    // Uses `store`, which is declared further down. That works because it is called only after
    // `start` has got that far.
    const markDocumentAsReceived = async ({ documentid }: DocumentMetaData) => {
      marked.push(documentid);
      isAsked.push(store.selectSnapshot(SessionState.loadDocuments));
      return true;
    };
    const { store } = startTestApp([
      provideShownLetters('Page'),
      { provide: ElementRef, useValue: new ElementRef(document.createElement('app-page')) },
      { provide: DocumentsHandlerService, useValue: { markDocumentAsReceived } },
    ]);
    // Clears the flag, so that a later true can only come from the service.
    store.dispatch(new StopLoadDocuments());
    const service = TestBed.inject(ShownLettersService);
    const show = (...letters: Partial<DocumentMetaData>[]) =>
      service.markDocumentsAsReceived(letters.map(more => ({ metaData: letter(more), fileName: '' })));
    return { store, marked, isAsked, show, listIsAsked: () => store.selectSnapshot(SessionState.loadDocuments) };
  }

  it('marks what is unread, and has the list read again when all of it is marked', async () => {
    const { marked, isAsked, show, listIsAsked } = start();
    await show({ documentid: 'read', gelesen: true });
    expect(listIsAsked()).toBe(false);
    // Undefined counts as unread, like false. Both markings still see false, and true comes only
    // after the second.
    await show({ documentid: '1', gelesen: false }, { documentid: 'read', gelesen: true }, { documentid: '2', gelesen: undefined });
    expect([marked, isAsked, listIsAsked()]).toEqual([['1', '2'], [false, false], true]);
  });

  it('asks only once for a letter that stays unread', async () => {
    const { store, marked, show, listIsAsked } = start();
    await show({ gelesen: false });
    store.dispatch(new StopLoadDocuments());
    // The id is D1 again, which the service remembers. Nothing is left to mark, so the list is not
    // asked for either.
    await show({ gelesen: false });
    expect([marked, listIsAsked()]).toEqual([['D1'], false]);
  });

  it('marks nothing more in the name of somebody else', async () => {
    const { store, marked, show } = start();
    const shown = show({ documentid: '1', gelesen: false }, { documentid: '2', gelesen: false });
    // The service runs up to its first await within `show`, so '1' is already handed on. '2' is
    // checked after the logout and left out.
    store.dispatch(new UserLoggedOut());
    await shown;
    expect(marked).toEqual(['1']);
  });
});
