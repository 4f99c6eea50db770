/*
 * Ties the answers about the client's employees, and the list of those on leave or terminated, to
 * their stored fields, with all reading and writing left to the rules from `./rules`.
 */
import { list, openText, record, text, yesNo } from './rules';
import { section } from './section';

/**
 * The choice between `text` and `openText` decides what happens to a closed control: the head
 * counts and the E-Verify contact are then stored as empty, while `UEINumber` and
 * `workStateNotResidentDetail` keep their stored text. `eVerifyContinueGroup` is stored as empty
 * while closed, the other questions as "N". Rows of `leaveTypes` have no needed columns, so one
 * with nothing but a type is saved too.
 */
export const employeeInformation = section({
  get: 'gswStep3NsClImpGetEmployeeInformation',
  set: 'gswSetStep3NsClImpGetEmployeeInformation',
  together: [
    ['eVerifyContactName', 'eVerifyContactTitle', 'eVerifyContactEmail', 'eVerifyContactPhoneNum'],
  ],
  stored: {
    clientEmployeeInfo: record({
      empInfoNbrFullTimeEEs: openText('numFTEmployees'),
      empInfoNbrPartTimeEEs: openText('numPTEmployees'),
      empInfoNbrSeasonalEEs: openText('numSeasonalEmployees'),
      empInfo1099EEs: yesNo('independantContractorsGroup'),
      empInfoFederalContracts: yesNo('federalContractsGroup'),
      empInfoUEINbr: text('UEINumber'),
      empInfoStateLocalContracts: yesNo('stateContractGroup'),
      empInfoAwareEVerifyReq: yesNo('eVerifyAwareGroup'),
      empInfoUsingEverify: yesNo('eVerifyUsingGroup'),
      empInfoContinueCurrEVerify: yesNo('eVerifyContinueGroup', ''),
      empInfoSetupEverify: yesNo('eVerifySetupGroup'),
      empInfoEverifyContactName: openText('eVerifyContactName'),
      empInfoEverifyContactTitle: openText('eVerifyContactTitle'),
      empInfoEverifyContactEmail: openText('eVerifyContactEmail'),
      empInfoEverifyContactPhone: openText('eVerifyContactPhoneNum'),
      empInfoEEsWorkOutsideWSLoc: yesNo('workOutsidePhyLocGroup'),
      empInfoEEsWorkHome: yesNo('workFromHomeGroup'),
      empInfoEEsWorkOutsideResSt: yesNo('workStateNotResidentGroup'),
      empInfoEEsWorkOutsideResStDesc: text('workStateNotResidentDetail'),
      empInfoTermInactive: yesNo('firstPayrollGroup'),
      empInfoEEGarnishments: yesNo('courtOrderGroup'),
      empInfoUnionEEs: yesNo('unionEmployeesGroup'),
    }),
    empInfoTermInactiveEEs: list(
      'leaveTypes',
      {
        empInfoTermInactiveEEsType: 'type',
        empInfoTermInactiveEEsLastName: 'lastName',
        empInfoTermInactiveEEsMiddleInitial: 'middleName',
        empInfoTermInactiveEEsFirstName: 'firstName',
      },
      { key: ['lastName', 'firstName'] },
    ),
  },
});
