import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, Observable, catchError, of, switchMap } from 'rxjs';

type Executor = (load: () => void) => void;

/** Loads the pages of later steps while the user is reading, one idle moment each. */
@Injectable({ providedIn: 'root' })
export class IdlePreloadingStrategy implements PreloadingStrategy {
  preload(_route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const idleMoment = new Observable<void>(subscriber => {
      this.getPreloadExecutor()(() => {
        subscriber.next();
        subscriber.complete();
      });
    });
    // A failed preload must stop neither the others nor the navigation that will load the page again.
    const loadSafely = () => load().pipe(catchError(error => of(error)));
    // Without a network nothing is tried: the browser remembers the failure and never fetches that page again.
    return idleMoment.pipe(switchMap(() => (navigator.onLine ? loadSafely() : EMPTY)));
  }

  getPreloadExecutor(): Executor {
    if (typeof window === 'undefined') {
      return load => setTimeout(load, 0);
    }
    return 'requestIdleCallback' in window ? load => requestIdleCallback(load) : load => setTimeout(load, 10);
  }
}
