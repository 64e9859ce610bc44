import { Injectable } from '@angular/core';
import { toHex } from './helpers';

/**
 * Makes the ids of the device, of submissions and of their receipts: 64 lower-case hexadecimal digits.
 * An id tells the backend which device calls, so it must not be guessed and never stands in the log.
 */
@Injectable({ providedIn: 'root' })
export class IdGeneratorService {
  static readonly COMPONENT_NAME = 'IdGeneratorService';

  generate(): string {
    const bytes = crypto.getRandomValues(new Uint8Array(32));
    return toHex(bytes);
  }
}
