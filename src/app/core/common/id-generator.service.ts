import { Injectable } from '@angular/core';

/**
 * Makes the ids of the device, of submissions and of their receipts: 64 lower-case hexadecimal digits.
 * An id tells the backend which device calls, so it must not be guessed and never stands in the log.
 */
@Injectable({ providedIn: 'root' })
export class IdGeneratorService {
  static readonly COMPONENT_NAME = 'IdGeneratorService';

  generate(): string {
    const bytes = crypto.getRandomValues(new Uint8Array(32));
    return Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');
  }
}
