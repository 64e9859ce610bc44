import { EnvironmentInjector, Injectable, Injector, inject } from '@angular/core';
import type { AlertOptions, ModalOptions, PopoverOptions } from '@ionic/angular';
import { AngularDelegate, OverlayBaseController } from '@ionic/angular/common';
import { alertController, modalController, popoverController } from '@ionic/core/components';
import { DialogQueueService } from './dialog-queue.service';

type Controller<Options, Overlay> = ConstructorParameters<typeof OverlayBaseController<Options, Overlay>>[0];
type Component = Promise<{ defineCustomElement: () => void }>;
type Dismissible = Pick<HTMLIonModalElement, 'onDidDismiss'>;

/**
 * The toolkit hides the page from screen readers while an overlay is open. When two overlays close at the same time, it
 * forgets to show the page to them again.
 */
function showPageToScreenReaders(): void {
  if (!document.querySelector(':is(ion-alert, ion-modal, ion-popover):not(.overlay-hidden)')) {
    document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
  }
}

/**
 * The toolkit's own controllers bring their components with them: a tenth of the first download, of which no page needs
 * anything at first. With these, each component is fetched for the first overlay of its kind.
 */
class OverlayController<Options, Overlay extends Dismissible> extends OverlayBaseController<Options, Overlay> {
  constructor(
    controller: Controller<Options, Overlay>,
    private readonly loadComponent: () => Component,
  ) {
    super(controller);
  }

  override async create(options?: Options): Promise<Overlay> {
    (await this.loadComponent()).defineCustomElement();
    const overlay = await super.create(options);
    void overlay.onDidDismiss().then(showPageToScreenReaders);
    return overlay;
  }
}

/** Shows one of the app's components in an overlay. */
class ComponentController<Options extends { injector?: Injector }, Overlay extends Dismissible> extends OverlayController<
  Options,
  Overlay
> {
  private readonly angularDelegate = inject(AngularDelegate);
  private readonly injector = inject(Injector);
  private readonly environmentInjector = inject(EnvironmentInjector);

  constructor(
    private readonly kind: 'modal' | 'popover',
    controller: Controller<Options, Overlay>,
    loadComponent: () => Component,
  ) {
    super(controller, loadComponent);
  }

  override create({ injector, ...options }: Options): Promise<Overlay> {
    const delegate = this.angularDelegate.create(this.environmentInjector, this.injector, this.kind, injector);
    return super.create({ ...options, delegate } as unknown as Options);
  }
}

@Injectable({ providedIn: 'root' })
export class AlertController extends OverlayController<AlertOptions, HTMLIonAlertElement> {
  private readonly dialogs = inject(DialogQueueService);

  constructor() {
    super(alertController, () => import('@ionic/core/components/ion-alert.js'));
  }

  /** Done when the user has closed it. */
  showInTurn(options: AlertOptions): Promise<void> {
    return this.dialogs.showInTurn(async () => {
      const alert = await this.create(options);
      await alert.present();
      await alert.onDidDismiss();
    });
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController extends ComponentController<ModalOptions, HTMLIonModalElement> {
  constructor() {
    super('modal', modalController, () => import('@ionic/core/components/ion-modal.js'));
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController extends ComponentController<PopoverOptions, HTMLIonPopoverElement> {
  private readonly dialogs = inject(DialogQueueService);

  constructor() {
    super('popover', popoverController, () => import('@ionic/core/components/ion-popover.js'));
  }

  /** What the app has to say by itself waits while a popover is open, whichever code has opened that. */
  override async create(options: PopoverOptions): Promise<HTMLIonPopoverElement> {
    const popover = await super.create(options);
    const onPresent = () => void this.dialogs.showAtOnce(() => popover.onDidDismiss());
    popover.addEventListener('ionPopoverWillPresent', onPresent, { once: true });
    return popover;
  }
}
