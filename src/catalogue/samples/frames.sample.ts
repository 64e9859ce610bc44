/*
 * Gathers the app's page frames, such as headers, the pictured background, logo and greeting, and
 * can start a guided tour. The markup lives in a separate HTML file that works with the protected
 * members of the class. A signal names the view to show, and the tour service is handed its steps
 * by name.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SecondaryButtonComponent } from '../../app/ui/buttons/secondary-button.component';
import { ClosableHeaderComponent } from '../../app/ui/headers/closable-header.component';
import { ImageHeaderComponent } from '../../app/ui/headers/image-header.component';
import { TextHeaderComponent } from '../../app/ui/headers/text-header.component';
import { CompanyLogoComponent } from '../../app/ui/pictured-page/company-logo.component';
import { PicturedBackgroundHeaderPageComponent } from '../../app/ui/pictured-page/pictured-background-header-page.component';
import { UserWelcomeComponent } from '../../app/ui/pictured-page/user-welcome.component';
import { GuidedTourService } from '../../app/ui/tour/guided-tour.service';
import { TourStepDirective } from '../../app/ui/tour/tour-step.directive';

/**
 * Headers are left out of the 16px margin so that they reach the edges of main. The card's top
 * margin of -40px pulls it up over whatever precedes it. The media query has to stay below .card:
 * both rules weigh the same, so the later one wins and centres the card from 768px on.
 */
@Component({
  selector: 'app-frames-sample',
  imports: [
    ClosableHeaderComponent,
    CompanyLogoComponent,
    ImageHeaderComponent,
    IonContent,
    PicturedBackgroundHeaderPageComponent,
    SecondaryButtonComponent,
    TextHeaderComponent,
    TourStepDirective,
    UserWelcomeComponent,
  ],
  templateUrl: './frames.sample.html',
  styles: `
    main > :not(app-text-header, app-closable-header, app-image-header) {
      margin: 16px;
    }
    .on-photo {
      padding-bottom: 24px;
      background: #3b4259;
    }
    .card {
      position: relative;
      max-width: 480px;
      min-height: 120px;
      margin: -40px 16px 24px;
      padding: 16px;
      border-radius: 8px;
      background: #fff;
      box-shadow: var(--app-shadow-floating);
    }
    .tabs {
      display: flex;
      justify-content: space-around;
      border-top: 1px solid var(--app-border);
    }
    .tabs button {
      min-height: 60px;
      background: none;
    }
    .choice {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 8px;
    }
    @media (width >= 768px) {
      .card {
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FramesSample {
  protected readonly tour = inject(GuidedTourService);
  /**
   * The union type makes the compiler reject any name outside these five.
   */
  protected readonly view = signal<'headers' | 'home' | 'health' | 'partner' | 'loading'>('headers');
  /**
   * Filler to give the page length: index runs from 0 to 23, giving 'Absatz 1' to 'Absatz 24'.
   */
  protected readonly texts = Array.from({ length: 24 }, (_, index) => `Absatz ${index + 1}`);

  protected startTour(): void {
    // Because isDue answers true each time, the tour is reported as due on every call, however
    // often it was started before. The promise is dropped on purpose with void, as nothing here
    // waits for the end of the tour.
    void this.tour.start(
      ['welcomeStep', 'submitButtonStep', 'contractPageTabStep', 'healthPageTabStep', 'postboxInfoStep', 'activateStep', 'menuStep'],
      { doneButton: 'fertig', isDue: () => true },
    );
  }
}
