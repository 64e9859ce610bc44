import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { Observable, catchError, fromEvent, of, switchMap, take } from 'rxjs';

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
    return idleMoment.pipe(
      switchMap(() => this.networkIsAvailable()),
      switchMap(() => load().pipe(catchError(error => of(error)))),
    );
  }

  /** Browsers remember a file that they could not load, and do not try it again when its page is opened. */
  private networkIsAvailable(): Observable<unknown> {
    return navigator.onLine ? of(true) : fromEvent(window, 'online').pipe(take(1));
  }

  getPreloadExecutor(): Executor {
    if (typeof window === 'undefined') {
      return load => setTimeout(load, 0);
    }
    return 'requestIdleCallback' in window ? load => requestIdleCallback(load) : load => setTimeout(load, 10);
  }
}
