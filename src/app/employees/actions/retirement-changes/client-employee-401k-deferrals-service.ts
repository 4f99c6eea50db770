import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployee401kDeferralsService {
  readonly getEmployee401kDeferralsGetData = getter('clientEmpGet401KDeferralsData');
  readonly setEmployee401kDeferralsUpdateData = setter('clientEmpUpd401KDeferralsData');
}
