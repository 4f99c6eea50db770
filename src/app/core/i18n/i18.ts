import { computed, inject, Service, signal, Signal } from '@angular/core';
import { TranslateService, TranslationObject } from '@ngx-translate/core';
import type client from '../../../texts/client/en.json';
import type employee from '../../../texts/employee/en.json';
import shared from '../../../texts/en.json';
import type registration from '../../../texts/registration/en.json';
import { LocalStorageService } from '../storage/local-storage-service';
import { inserted, type Say } from '../ui/words';

export type Language = 'en' | 'es';

type Texts = typeof shared & typeof registration & typeof client & typeof employee;

/** The texts at a dotted path; any name may be read from a group that nobody has written yet. */
type Group<Path extends string, In = Texts> = Path extends `${infer Head}.${infer Rest}`
  ? Head extends keyof In
    ? Group<Rest, In[Head]>
    : Record<string, string>
  : Path extends keyof In
    ? In[Path]
    : Record<string, string>;

/** Parts of the program: a page that stays open over a release goes on with the texts that it knows. */
const files = {
  // The sign-in page waits for no second file.
  shared: { en: async () => ({ default: shared }), es: () => import('../../../texts/es.json') },
  registration: {
    en: () => import('../../../texts/registration/en.json'),
    es: () => import('../../../texts/registration/es.json'),
  },
  client: {
    en: () => import('../../../texts/client/en.json'),
    es: () => import('../../../texts/client/es.json'),
  },
  employee: {
    en: () => import('../../../texts/employee/en.json'),
    es: () => import('../../../texts/employee/es.json'),
  },
};

type FileName = keyof typeof files;

/** The files whose texts a portal shows. */
const sets = {
  signIn: ['shared'],
  registration: ['shared', 'registration'],
  client: ['shared', 'client'],
  employee: ['shared', 'client', 'employee'],
  onboarding: ['shared', 'client'],
  internal: ['shared', 'client'],
} satisfies Record<string, FileName[]>;

/** Portals whose pages are there in both languages. */
const bilingual: FileName[][] = [sets.signIn, sets.registration, sets.employee];

/**
 * Chooses the language and holds the texts of the screens, by group:
 *
 *     <button>{{ i18.comp_login().txt_signin }}</button>
 *
 * A portal's routes wait for its texts; without them its pages don't open:
 *
 *     resolve: { texts: () => inject(I18).load_CSW_Language('lang_client') }
 */
@Service()
export class I18 {
  private readonly translate = inject(TranslateService);
  private readonly localStorageService = inject(LocalStorageService);
  /** The Spanish of words that calendars and slides bring along, by the names that these give them. */
  private library?: Record<string, string>;
  private loads = 0;

  /** The user's. */
  readonly language = signal<Language>('en');
  /** Of the portal's own pages: those of clients and staff are English, whatever stands around them. */
  readonly pageLanguage = signal<Language>('en');

  readonly comp_chng_pwd = this.group('Shared.ChangePassword');
  readonly comp_footer = this.group('Shared.Footer.navigations');
  readonly comp_controls = this.group('Shared.Controls');
  readonly comp_shared = this.group('Shared.CommonData');
  readonly comp_not_found = this.group('Shared.PageNotFound');
  readonly comp_login = this.group('Shared.Login');
  readonly comp_register = this.group('Shared.Register');
  readonly comp_client_emp = this.group('Shared.ClientEmployeeModal');
  readonly comp_mfa = this.group('Shared.MultiFactorAuth');
  readonly comp_shared_existed = this.group('Shared.CommonData.RepeatedText');

  readonly comp_iwlk = this.group('SharedCE.LeftTrail.IwlkTo');
  readonly comp_doc_forms = this.group('SharedCE.LeftTrail.DocForms');
  readonly comp_cont = this.group('SharedCE.LeftTrail.Contacts');
  readonly comp_news = this.group('SharedCE.LeftTrail.News');
  readonly comp_common = this.group('SharedCE.CommonData');
  readonly comp_per_detail = this.group('SharedCE.Profile.PersonalDetails');
  readonly comp_tax_statment = this.group('SharedCE.TaxStatements');
  readonly comp_discounts = this.group('SharedCE.Discounts');
  readonly comp_hr = this.group('SharedCE.HumanResources');

  readonly comp_nav_pref = this.group('Navbar.Popup.Preferences');
  readonly comp_nav_cl_grid = this.group('Navbar.Popup.ClientGrid');
  readonly comp_nav_srch_not = this.group('Navbar.SearchNotifications');
  readonly comp_nav_menu = this.group('Navbar.Menu');

  readonly comp_emp_dashboard = this.group('Employee.Dashboard');
  readonly comp_pay_sum = this.group('Employee.Dashboard.PaySummary');
  readonly comp_time_off = this.group('Employee.Dashboard.PTO');
  readonly comp_pay_stub = this.group('Employee.Dashboard.RecentPayStubs');
  readonly comp_401k_plan = this.group('Employee.Dashboard.401kPlan');
  readonly comp_time_keeping = this.group('Employee.Dashboard.Timekeeping');
  readonly comp_profile = this.group('Employee.Profile');
  readonly comp_tax_withhold = this.group('Employee.Profile.TaxWithholding');
  readonly comp_emp_his = this.group('Employee.Profile.EmployeeHistory');
  readonly comp_dir_dep = this.group('Employee.Profile.DirectDeposit');
  readonly comp_pay_stub_det = this.group('Employee.Compensation.PayStubDetails');
  readonly comp_earning_det = this.group('Employee.Compensation.EarningDetails');
  readonly comp_compensation = this.group('Employee.Compensation');
  readonly comp_paystub_compensation = this.group('Employee.Compensation.PayStubs');
  readonly comp_annual_paysum = this.group('Employee.Compensation.AnnualPaySummary');
  readonly comp_timeoff_det = this.group('Employee.Compensation.TimeOff');
  readonly comp_garnishment = this.group('Employee.Compensation.Garnishment');
  readonly comp_benefits = this.group('Employee.Benefits');
  readonly comp_benefits_card = this.group('Employee.Benefits.HealthCard');
  readonly comp_benefits_401k = this.group('Employee.Benefits.401K');

  /** Those of `comp_controls` in the language of the page. */
  readonly pageControls = this.group('Shared.Controls', () => this.pageLanguage());
  private readonly phrases = this.group('Phrases');
  /** See `SAY`. */
  readonly say: Say = (text, values) => {
    const phrase = this.pageLanguage() === 'es' && this.phrases()[text];
    return inserted(typeof phrase === 'string' ? phrase : text, values);
  };

  /** For the translation pipe. */
  readonly copy_right = 'Shared.Footer.copy_right';

  load_Login_Language(storageKey: string): Promise<void> {
    return this.load(sets.signIn, storageKey);
  }

  load_Registration_Language(storageKey: string): Promise<void> {
    return this.load(sets.registration, storageKey);
  }

  load_CSW_Language(storageKey: string): Promise<void> {
    return this.load(sets.client, storageKey);
  }

  load_ESW_Language(storageKey: string): Promise<void> {
    return this.load(sets.employee, storageKey);
  }

  load_Onboarding_Language(storageKey: string): Promise<void> {
    return this.load(sets.onboarding, storageKey);
  }

  load_internalEmployee_Language(storageKey: string): Promise<void> {
    return this.load(sets.internal, storageKey);
  }

  private async load(set: FileName[], storageKey: string): Promise<void> {
    const load = ++this.loads;
    const wanted =
      this.localStorageService.getLocalStorage(storageKey) ?? this.translate.getBrowserLang();
    const language = wanted === 'es' ? 'es' : 'en';
    const pageLanguage = bilingual.includes(set) ? language : 'en';
    await Promise.all([
      this.loadFile('shared', pageLanguage),
      ...set.map((name) => this.loadFile(name, language)),
    ]);
    if (load !== this.loads) return;
    this.pageLanguage.set(pageLanguage);
    await this.wordLibrary();
    this.translate.use(language);
    this.language.set(language);
    document.documentElement.lang = pageLanguage;
  }

  private async wordLibrary(): Promise<void> {
    if (!this.library) return;
    const { clearTranslations, loadTranslations } = await import('@angular/localize');
    if (this.pageLanguage() === 'es') loadTranslations(this.library);
    else clearTranslations();
  }

  private async loadFile(name: FileName, language: Language): Promise<void> {
    const { Library, ...texts }: TranslationObject = (await files[name][language]()).default;
    if (Library) this.library = Library as Record<string, string>;
    this.translate.setTranslation(language, texts, true);
  }

  private group<Path extends string>(path: Path, language?: () => Language): Signal<Group<Path>> {
    const texts = this.translate.translate(path, undefined, language);
    // A text comes back when the group isn't there: the path itself.
    return computed(() => (typeof texts() === 'string' ? noTexts : texts()) as Group<Path>);
  }
}

/** Stands for texts that aren't loaded: any path into it shows as an empty text. */
const noTexts: object = new Proxy(
  {},
  { get: (_, name) => (name === Symbol.toPrimitive || name === 'toString' ? () => '' : noTexts) },
);
