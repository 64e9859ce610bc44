import { Directive, ElementRef, OnDestroy, OnInit, inject } from '@angular/core';

/** Lies over everything, the app's own dialogs included, and gives the focus back when it goes. */
@Directive({ selector: 'dialog[appOverEverything]' })
export class OverEverythingDirective implements OnInit, OnDestroy {
  private readonly dialog: HTMLDialogElement = inject(ElementRef).nativeElement;
  private formerFocus?: Element | null;

  ngOnInit(): void {
    this.formerFocus = document.activeElement;
    // The element is put into the page after this moment.
    queueMicrotask(() => this.dialog.isConnected && this.dialog.showModal());
  }
  ngOnDestroy(): void {
    (this.formerFocus as HTMLElement | null)?.focus();
  }
}
