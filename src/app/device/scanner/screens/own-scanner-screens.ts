/*
 * Opens a scanner screen as a component on the body and turns its outputs into a promise. The
 * three start methods differ in the component they load, its inputs and the answer that stands for
 * cancelling; `open` does the rest. It settles through `answered`, `failed` or `closeScreens`, and
 * takes the screen away in each case.
 */
import {
  ApplicationRef,
  Binding,
  EnvironmentInjector,
  Injectable,
  Type,
  createComponent,
  inject,
  inputBinding,
  outputBinding,
} from '@angular/core';
import {
  BarcodeScannerSettings,
  BarcodeScanResult,
  CroppingResult,
  CroppingSettings,
  DocumentScannerResult,
  DocumentScannerSettings,
  ScannerPage,
  ScannerScreens,
} from '../scanner-kit';
import type { ScannerScreen } from './scanner-screen';

/** Opens the scanner's screens over the app. Each is loaded when it is needed. */
@Injectable()
export class OwnScannerScreens extends ScannerScreens {
  private readonly app = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);

  private opened?: AbortController;

  startDocumentScanner(settings: DocumentScannerSettings): Promise<DocumentScannerResult> {
    return this.open(
      async () => (await import('./camera/document-scanner.component')).DocumentScannerComponent,
      { status: 'CANCELED', pages: [] },
      inputBinding('settings', () => settings),
    );
  }

  startBarcodeScanner(settings: BarcodeScannerSettings): Promise<BarcodeScanResult> {
    return this.open(
      async () => (await import('./camera/barcode-scanner.component')).BarcodeScannerComponent,
      { status: 'CANCELED', barcodes: [] },
      inputBinding('settings', () => settings),
    );
  }

  startCroppingScreen(page: ScannerPage, settings: CroppingSettings): Promise<CroppingResult> {
    return this.open(
      async () => (await import('./cropping/cropping-screen.component')).CroppingScreenComponent,
      { status: 'CANCELED' },
      inputBinding('settings', () => settings),
      inputBinding('page', () => page),
    );
  }

  closeScreens(): void {
    this.opened?.abort();
  }

  private async open<Answer>(load: () => Promise<Type<ScannerScreen<Answer>>>, cancelled: Answer, ...inputs: Binding[]): Promise<Answer> {
    // Set before loading, so that `closeScreens` also reaches a screen whose code is still on its
    // way.
    const { signal } = (this.opened = new AbortController());
    const screen = await load();
    // An abort during loading has already fired its event, so the handler set below would not hear
    // it.
    if (signal.aborted) return cancelled;
    // Does nothing until there is a component, so the `finally` also works if creating it throws.
    let close = () => {};
    try {
      return await new Promise<Answer>((resolve, reject) => {
        // The first outcome wins: a promise that is settled ignores later calls of `resolve` and
        // `reject`.
        signal.onabort = () => resolve(cancelled);
        const component = createComponent(screen, {
          environmentInjector: this.environmentInjector,
          bindings: [...inputs, outputBinding<Answer>('answered', resolve), outputBinding('failed', reject)],
        });
        const element: HTMLElement = component.location.nativeElement;
        close = () => {
          // Also ends the screen's own work, as its destroy hook marks it as left and it then
          // emits no more answers.
          component.destroy();
          element.remove();
        };
        document.body.append(element);
        // The component has no parent view, so without this the app's change detection would pass
        // it by.
        this.app.attachView(component.hostView);
      });
    } finally {
      close();
    }
  }
}
