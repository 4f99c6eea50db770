import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  inject,
  InjectionToken,
  Injector,
  TemplateRef,
  Type,
  ViewEncapsulation,
} from '@angular/core';
import { DialogHandle } from './dialog-handle';

export interface DialogContent {
  component?: Type<unknown>;
  inputs?: Record<string, unknown>;
  template?: TemplateRef<{ $implicit: DialogHandle }>;
}

export const DIALOG_CONTENT = new InjectionToken<DialogContent>('dialog content');

/** Draws a dialog's component or template inside the window, and styles every dialog. */
@Component({
  selector: 'app-dialog-outlet',
  imports: [NgComponentOutlet, NgTemplateOutlet],
  template: `
    @if (content.template; as template) {
      <ng-container *ngTemplateOutlet="template; context: context; injector: injector" />
    } @else if (content.component; as component) {
      <ng-container *ngComponentOutlet="component; inputs: content.inputs; injector: injector" />
    }
  `,
  styleUrl: './dialog-outlet.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DialogOutlet {
  protected readonly injector = inject(Injector);
  protected readonly content = inject(DIALOG_CONTENT);
  protected readonly context = { $implicit: inject(DialogHandle) };
}
