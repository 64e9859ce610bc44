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

  async startDocumentScanner(settings: DocumentScannerSettings): Promise<DocumentScannerResult> {
    const { DocumentScannerComponent } = await import('./camera/document-scanner.component');
    return this.open(
      DocumentScannerComponent,
      inputBinding('settings', () => settings),
    );
  }

  async startBarcodeScanner(settings: BarcodeScannerSettings): Promise<BarcodeScanResult> {
    const { BarcodeScannerComponent } = await import('./camera/barcode-scanner.component');
    return this.open(
      BarcodeScannerComponent,
      inputBinding('settings', () => settings),
    );
  }

  async startCroppingScreen(page: ScannerPage, settings: CroppingSettings): Promise<CroppingResult> {
    const { CroppingScreenComponent } = await import('./cropping/cropping-screen.component');
    return this.open(
      CroppingScreenComponent,
      inputBinding('settings', () => settings),
      inputBinding('page', () => page),
    );
  }

  private async open<Answer>(screen: Type<ScannerScreen<Answer>>, ...inputs: Binding[]): Promise<Answer> {
    let close = () => {};
    try {
      return await new Promise<Answer>((resolve, reject) => {
        const component = createComponent(screen, {
          environmentInjector: this.environmentInjector,
          bindings: [...inputs, outputBinding<Answer>('answered', resolve), outputBinding('failed', reject)],
        });
        const element: HTMLElement = component.location.nativeElement;
        close = () => {
          component.destroy();
          element.remove();
        };
        document.body.append(element);
        this.app.attachView(component.hostView);
      });
    } finally {
      close();
    }
  }
}
