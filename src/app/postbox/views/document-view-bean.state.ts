/*
 * Holds one received letter and its file name in the store; opening another letter replaces both,
 * and no list of earlier ones is kept.
 */
import { Injectable } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { SetCurrentMetadata } from './document-view-bean.actions';
import { DocumentViewBean } from './view-beans.model';

/** The received letter that the detail pages show; empty until one was opened. */
@State<Partial<DocumentViewBean>>({ name: 'documentViewBeans', defaults: {} })
@Injectable()
export class DocumentViewBeanState {
  static readonly COMPONENT_NAME = 'DocumentViewBeanState';

  @Selector() static currentDocumentViewBean(state: Partial<DocumentViewBean>) {
    return state;
  }

  @Action(SetCurrentMetadata) setCurrentMetadata(
    context: StateContext<Partial<DocumentViewBean>>,
    { metaData, fileName }: SetCurrentMetadata,
  ) {
    // The whole state is set, not patched, so nothing of the former letter remains.
    context.setState({ metaData, fileName });
  }
}
