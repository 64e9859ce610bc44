import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';

/** Done when a page has opened, whichever it is. */
export async function firstPage(router: Router): Promise<void> {
  if (!router.lastSuccessfulNavigation()) {
    await firstValueFrom(router.events.pipe(filter(event => event instanceof NavigationEnd)));
  }
}
