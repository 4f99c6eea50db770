import { Component, computed, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { I18 } from '../../core/i18n/i18';
import { ClientSite } from '../../core/partners/client-site';
import { PartnerSite } from '../../core/partners/partner-site';
import { PartnerTokenPages } from '../../core/partners/partner-token-pages';
import { AuthService } from '../../core/session/auth-service';
import { settings } from '../../core/settings';
import { AllLinks } from '../../core/ui/card/all-links';
import { LinkCard } from '../../core/ui/card/link-card';
import type { ListedLink } from '../../core/ui/card/link-list';
import { Dialog } from '../../core/ui/dialog/dialog';

const documentAt = (file: string) => `${settings.trainingDocumentsUrl}${file}.pdf`;

/** Their names are texts, in the same order. */
const offers = [settings.webinarScheduleUrl, documentAt('SeminarCatalog'), ''];
const courseDocuments = [
  'MasterCourseCatalog',
  'ComplianceCourses',
  'ProfessionalFoundationsCourses',
  'ManagementCourses',
  'LeadershipCourses',
  'ProductivityCourses',
  'AssignCourses',
  'CreateGroups',
  'ClientOverview',
  'EmployeesOverview',
  'RunningReports',
].map(documentAt);

/** Courses, and the way to e-learning: at the partner whom the company has chosen, or with us. */
@Component({
  selector: 'app-hr-training',
  imports: [LinkCard],
  template: `
    <app-link-card
      [heading]="texts().txt_trn"
      [text]="texts().txt_trng_desc"
      [links]="isBridgeLMSEnabled ? [] : offers()"
    >
      <ng-container ngProjectAs="[cardButton]">
        @if (!isBridgeLMSEnabled) {
          <button type="button" class="btn btn-primary" (click)="openCourses()">
            {{ texts().txt_courses }}
          </button>
        }
        @if (showELearningSSOButton()) {
          <button
            type="button"
            class="btn"
            [class]="isBridgeLMSEnabled ? 'btn-primary' : 'btn-outline-primary'"
            (click)="openButtonAction()"
          >
            {{ i18.comp_hr().txt_web }}
          </button>
        }
      </ng-container>
    </app-link-card>
  `,
})
export class Training {
  private readonly clientSite = inject(ClientSite);
  private readonly dialog = inject(Dialog);
  private readonly partnerSite = inject(PartnerSite);
  private readonly partnerTokenPages = inject(PartnerTokenPages);
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_hr().Training);

  protected readonly isBridgeLMSEnabled = !!inject(AuthService).getBridgeLMSSSOFlag();
  protected readonly showELearningSSOButton = granted((access) =>
    access.isAllowAccessESWSecondary('ELEARNINGSUB'),
  );
  protected readonly offers = computed(() => named(offers, this.texts().offers));

  protected openButtonAction(): void {
    if (this.isBridgeLMSEnabled) this.partnerSite.open(this.partnerTokenPages.find('bridgelms'));
    else this.clientSite.open('com.telvaro.shared.controllers.ELearningServlet');
  }

  protected openCourses(): void {
    const { txt_trn: title, txt_trng_desc: text, courses } = this.texts();
    const groups = [
      { heading: this.i18.comp_discounts().txt_feature, links: this.offers() },
      { heading: this.i18.comp_common().txt_add_inf, links: named(courseDocuments, courses) },
    ];
    this.dialog.open(AllLinks, { size: 'md', inputs: { title, text, groups } });
  }
}

function named(addresses: string[], names: readonly string[]): ListedLink[] {
  return addresses.map((address, index) => ({ name: names[index], address }));
}
