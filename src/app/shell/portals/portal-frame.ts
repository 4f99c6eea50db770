import { NgTemplateOutlet } from '@angular/common';
import { Component, contentChild, input, signal, TemplateRef } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { Footer } from '../../core/ui/footer/footer';
import { Header } from '../header/header';

/**
 * Header, left rail, page and footer, the same in every portal:
 *
 *     <app-portal-frame [headerType]="0" [showLeftRail]="showLeftRail()">
 *       <ng-template #leftRail>…widgets…</ng-template>
 *       …what stands above each page…
 *     </app-portal-frame>
 */
@Component({
  selector: 'app-portal-frame',
  imports: [Footer, Header, NgTemplateOutlet, RouterOutlet, TelvaroLoader],
  template: `
    <app-header [headerType]="headerType()" (isLoadingValueToClient)="isLoading.set($event)" />
    @if (isLoading()) {
      <app-telvaro-loader [isLoading]="true" />
    } @else {
      <div class="body">
        @if (leftRail(); as widgets) {
          @if (showLeftRail()) {
            <aside id="leftRailMenu"><ng-container [ngTemplateOutlet]="widgets" /></aside>
          }
        }
        <main>
          <ng-content />
          <router-outlet />
          <app-footer />
        </main>
      </div>
    }
  `,
})
export class PortalFrame {
  readonly headerType = input.required<0 | 2>();
  readonly showLeftRail = input(true);

  protected readonly leftRail = contentChild<TemplateRef<unknown>>('leftRail');
  protected readonly isLoading = signal(false);
}
