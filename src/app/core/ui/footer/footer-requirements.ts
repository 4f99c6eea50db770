import { Component, inject } from '@angular/core';
import { DialogFrame } from '../dialog/dialog';
import { SAY } from '../words';

/** What the portal asks of a browser. */
@Component({
  selector: 'app-footer-requirements',
  imports: [DialogFrame],
  template: `
    <app-dialog-frame [title]="say('Telvaro Website Requirements')">
      <h2 class="h3">{{ say('Recommended Browsers for Windows Users*') }}</h2>
      <ul>
        <li>Chrome 60.x</li>
        <li>Firefox 55.x</li>
      </ul>
      <h2 class="h3">{{ say('Recommended Browsers for Apple MacIntosh Users*') }}</h2>
      <ul>
        <li>Chrome 60.x</li>
        <li>Firefox 55.x</li>
        <li>Safari 8.x</li>
      </ul>
      <p>
        <strong>
          <em>
            {{ say('There are known limitations in pdf support depending on your OS version.') }}
          </em>
        </strong>
      </p>
      <p>{{ say('* The browser must allow this site to run scripts.') }}</p>
      <p>
        {{
          say(
            'Browser requires support for 2048 bit certificate with recommended cipher capability of 256 or higher.'
          )
        }}
      </p>
      <p class="mb-0">
        <strong>{{ say('Connection') }} </strong>
        {{
          say(
            'This service recommends using a DSL, Cable Modem or faster connection for optimum experience. Please note, the speed at which you actually connect to the Internet may vary causing different performance results.'
          )
        }}
      </p>
    </app-dialog-frame>
  `,
})
export class FooterRequirements {
  protected readonly say = inject(SAY);
}
