/*
 * Guards the single start of the scanner kit. Both getters wait for initialize before they hand
 * out the same kit object, typed once as screens and once as the whole kit. Asking for
 * availability or closing screens does not start it.
 */
import { Injectable, inject } from '@angular/core';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { Logger } from '../../core/logging/logger';
import { ScannerKit, ScannerScreens } from '../../device/scanner/scanner-kit';

/** Starts the scanner kit when it is first needed, and hands it out. */
@Injectable({ providedIn: 'root' })
export class ScanbotWrapperService {
  static readonly COMPONENT_NAME = 'ScanbotWrapperService';

  initialized = false;

  private readonly logger = inject(Logger);
  private readonly settings = inject(HELTRAVA_CONFIG).scanbotConfig;
  private readonly kit = inject(ScannerKit);
  private starting?: Promise<void>;

  isAvailable(): boolean {
    return this.kit.isAvailable();
  }

  /** After a failure the next use tries again. */
  async initialize(): Promise<true> {
    if (!this.initialized) {
      // Simultaneous callers wait for the same promise. It is cleared when the attempt ends, so a
      // failed start can be repeated, while after a success the flag prevents another.
      await (this.starting ??= this.start().finally(() => (this.starting = undefined)));
    }
    return true;
  }

  async getScanbotUI(): Promise<ScannerScreens> {
    await this.initialize();
    return this.kit;
  }

  async getScanbotSDK(): Promise<ScannerKit> {
    await this.initialize();
    return this.kit;
  }

  closeScreens(): void {
    // A kit that was not started has no screen to close.
    if (this.initialized) {
      this.kit.closeScreens();
    }
  }

  private async start(): Promise<void> {
    try {
      await this.kit.initialize(this.settings);
      this.initialized = true;
    } catch (error) {
      this.logger.error(ScanbotWrapperService.COMPONENT_NAME, 'The scanner kit could not be initialised', error);
      throw error;
    }
  }
}
