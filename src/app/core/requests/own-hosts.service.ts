import { DOCUMENT, Injectable, inject } from '@angular/core';
import { HELTRAVA_CONFIG } from '../config/level-config';

/**
 * Tells our own addresses from foreign ones. Device id, push authorization and anti-forgery token are for the
 * backend with its identity gateway, the content service and the place that the page comes from.
 */
@Injectable({ providedIn: 'root' })
export class OwnHostsService {
  private readonly baseAddress = inject(DOCUMENT).baseURI;
  private readonly config = inject(HELTRAVA_CONFIG);
  private readonly ownHosts = [this.baseAddress, this.config.restConfig.host, this.config.cmsServiceConfig.hostname].map(address =>
    this.hostOf(address),
  );

  isOwn(address: string): boolean {
    return this.ownHosts.includes(this.hostOf(address));
  }

  /** Not the `origin`, which is the same word for all addresses with a scheme of an app's own. */
  private hostOf(address: string): string {
    const { protocol, host } = new URL(address, this.baseAddress);
    return `${protocol}//${host}`;
  }
}
