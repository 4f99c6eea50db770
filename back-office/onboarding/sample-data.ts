/*
 * Builds a partly answered set of employee questions for client 1005, with the single answers in a
 * record and the inactive employees in a list beside it. For other clients it gives an empty
 * status and no sections.
 */
import type { Client } from '../model.ts';
import type { ClientData } from './client-data.ts';

export function sampleData(client: Client): ClientData {
  if (client.clientId !== '1005') return { status: '', sections: {} };
  // Built anew on each call, so changing one result doesn't affect the next. Counts are texts, as
  // in "24", and "" marks a field without an answer. The answers have to agree with each other:
  // empInfoTermInactive is "Y" because the list below has two rows.
  return {
    status: 'INPROCESS',
    sections: {
      employeeInformation: {
        record: {
          empInfoNbrFullTimeEEs: '24',
          empInfoNbrPartTimeEEs: '',
          empInfoNbrSeasonalEEs: '12',
          empInfo1099EEs: 'N',
          empInfoFederalContracts: 'Y',
          empInfoUEINbr: 'FERN12',
          empInfoStateLocalContracts: 'Y',
          empInfoAwareEVerifyReq: 'Y',
          empInfoUsingEverify: 'Y',
          empInfoContinueCurrEVerify: 'N',
          empInfoSetupEverify: 'N',
          empInfoEverifyContactName: '',
          empInfoEverifyContactTitle: '',
          empInfoEverifyContactEmail: '',
          empInfoEverifyContactPhone: '',
          empInfoEEsWorkOutsideWSLoc: 'N',
          empInfoEEsWorkHome: 'N',
          empInfoEEsWorkOutsideResSt: '',
          empInfoEEsWorkOutsideResStDesc: '',
          empInfoTermInactive: 'Y',
          empInfoEEGarnishments: 'Y',
          empInfoUnionEEs: 'N',
        },
        lists: {
          empInfoTermInactiveEEs: [
            {
              empInfoTermInactiveEEsType: 'FMLA',
              empInfoTermInactiveEEsLastName: 'Ortega',
              empInfoTermInactiveEEsMiddleInitial: 'L',
              empInfoTermInactiveEEsFirstName: 'Lucia',
            },
            {
              empInfoTermInactiveEEsType: 'SEVERANCE',
              empInfoTermInactiveEEsLastName: 'Whitfield',
              empInfoTermInactiveEEsMiddleInitial: '',
              empInfoTermInactiveEEsFirstName: 'Dean',
            },
          ],
        },
      },
    },
  };
}
