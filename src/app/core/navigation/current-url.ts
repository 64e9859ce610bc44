import { Signal, computed, inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * The address of the page in sight; nothing before the first one. While the guards of another page decide, already the
 * address that was asked for; after a refusal the former one again.
 */
export function followCurrentUrl(): Signal<string | undefined> {
  const router = inject(Router);
  return computed(() => {
    const url = router.currentNavigation()?.finalUrl ?? router.lastSuccessfulNavigation()?.finalUrl;
    return url && router.serializeUrl(url);
  });
}
