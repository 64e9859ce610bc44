import { Signal, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngxs/store';
import { TimelineViewModelState } from '../entries/timeline-view-model.state';
import { createDocumentViewBeans } from './create-view-beans';
import { DocumentViewBean } from './view-beans.model';

/**
 * The letters that answer what a page shows, as they are known at any time: they may come later than the news that there
 * are some. The name of a file may hold digits that were made up. It stays while somebody looks at it.
 */
export function followAnswers(references: () => string[] | undefined): Signal<DocumentViewBean[]> {
  const letters = inject(Store).selectSignal(TimelineViewModelState.documentEntries);
  return linkedSignal<DocumentViewBean[], DocumentViewBean[]>({
    source: () => createDocumentViewBeans(letters(), references()),
    computation: (documents, previous) => {
      const fileNames = new Map(previous?.value.map(({ metaData, fileName }) => [metaData.documentid, fileName]));
      return documents.map(({ metaData, fileName }) => ({ metaData, fileName: fileNames.get(metaData.documentid) ?? fileName }));
    },
  }).asReadonly();
}
