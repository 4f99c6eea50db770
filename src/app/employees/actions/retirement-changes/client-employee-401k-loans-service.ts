import { Service } from '@angular/core';
import { getter, setter } from '../../change-dialog/change-calls';

@Service()
export class ClientEmployee401kLoansService {
  readonly getEmployee401kLoansGetData = getter('clientEmpGet401KLoansData');
  readonly setEmployee401kLoansUpdateData = setter('clientEmpUpd401KLoansData');
}
