import { EnvironmentInjector, Injectable, Injector, inject } from '@angular/core';
import type { AlertOptions, ModalOptions, PopoverOptions } from '@ionic/angular';
import { AngularDelegate, OverlayBaseController } from '@ionic/angular/common';
import { alertController, modalController, popoverController } from '@ionic/core/components';

/**
 * The toolkit's own controllers bring their components with them: a tenth of the first download, of which no page needs
 * anything at first. With these, each component is fetched for the first overlay of its kind.
 */
abstract class OverlayController<Options, Overlay> extends OverlayBaseController<Options, Overlay> {
  protected abstract loadComponent(): Promise<{ defineCustomElement: () => void }>;

  override async create(options?: Options): Promise<Overlay> {
    (await this.loadComponent()).defineCustomElement();
    return super.create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class AlertController extends OverlayController<AlertOptions, HTMLIonAlertElement> {
  constructor() {
    super(alertController);
  }

  protected loadComponent() {
    return import('@ionic/core/components/ion-alert.js');
  }
}

/** Shows one of the app's components in an overlay. */
abstract class ComponentController<Options extends { injector?: Injector }, Overlay> extends OverlayController<Options, Overlay> {
  private readonly angularDelegate = inject(AngularDelegate);
  private readonly injector = inject(Injector);
  private readonly environmentInjector = inject(EnvironmentInjector);

  protected abstract readonly kind: 'modal' | 'popover';

  override create({ injector, ...options }: Options): Promise<Overlay> {
    const delegate = this.angularDelegate.create(this.environmentInjector, this.injector, this.kind, injector);
    return super.create({ ...options, delegate } as unknown as Options);
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController extends ComponentController<ModalOptions, HTMLIonModalElement> {
  protected readonly kind = 'modal';

  constructor() {
    super(modalController);
  }

  protected loadComponent() {
    return import('@ionic/core/components/ion-modal.js');
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController extends ComponentController<PopoverOptions, HTMLIonPopoverElement> {
  protected readonly kind = 'popover';

  constructor() {
    super(popoverController);
  }

  protected loadComponent() {
    return import('@ionic/core/components/ion-popover.js');
  }
}
