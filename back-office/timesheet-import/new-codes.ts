import { clientEnvelope } from '../client-users.ts';
import type { Client, Code } from '../model.ts';
import { Refusal, type Operation, type Operations } from '../operation.ts';

/** Codes that are created while an import is corrected. They are kept in capitals. */
export const codeOperations: Operations = {
  clientSetupSetDepartments: newCode('department', ({ departments }) => departments),
  clientSetupSetDivision: newCode('division', ({ divisions }) => divisions),
  clientSetupSetProjects: newCode('project', ({ projects }) => projects),
};

function newCode(name: string, codesOf: (client: Client) => Code[]): Operation {
  return clientEnvelope(({ input, client }) => {
    const [code, description] = [input[`${name}Code`], input[`${name}Description`]].map((text) =>
      text.trim().toUpperCase(),
    );
    const codes = codesOf(client);
    if (!code || !description) throw new Refusal('Please enter a code and a description.');
    if (codes.some((other) => other.code === code)) {
      throw new Refusal(`There is already a ${name} "${code}".`);
    }
    codes.push({ code, description });
    return { recordUpdateStatus: [`The ${name} ${code} has been added.`] };
  });
}
