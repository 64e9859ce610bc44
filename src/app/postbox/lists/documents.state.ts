/*
 * Keeps the received documents in the store, starting with an empty list, and lets others select
 * them.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { DocumentMetaData } from '../../backend/documents/document.model';
import { AddDocuments } from './documents.actions';

interface DocumentsStateModel {
  documents: DocumentMetaData[];
}

/** The received documents, in the order of the backend. */
@State<DocumentsStateModel>({ name: 'documents', defaults: { documents: [] } })
@Injectable()
export class DocumentsState {
  static readonly COMPONENT_NAME = 'DocumentsState';

  @Selector() static documents(state: DocumentsStateModel) {
    return state.documents;
  }

  @Action(AddDocuments) addDocuments(context: StateContext<DocumentsStateModel>, { documentsMetaData }: AddDocuments) {
    // Replaces the whole list instead of adding to it: a document that is missing from the latest
    // answer disappears, and repeated reads leave no duplicates.
    context.patchState({ documents: documentsMetaData });
  }
}
