import type { ScreenKey } from '../../onboarding/src/app/core/models/screen-id';
import type { Summary } from '../../onboarding/src/app/core/models/records';
import type { Application } from './applications';
import { isConfirmed } from './documents';
import { personsOf } from './forms';

/** Has an entry for each signatory. */
const answeredByAll = 'corpcustkycindotherinfo';

/** The steps of an application. A step is done once the bank holds its proof: a record, a member of a record, or a document. */
const stages: readonly (readonly [screen: ScreenKey, proof: string])[] = [
  ['BASIC_DETAILS', 'corpcustbasicdtls'],
  ['ELIG', 'corpcusteligibility'],
  ['KEY_FACTS', 'corpcustbasicdtls.keyFeaturesAgreement1'],
  ['ISSUING_AUTHORITY', 'corpcustotherissuer.issuingAuthority'],
  ['TRADE_LICENSE', 'TRADE_LICENSE'],
  ['TRADE_FORM', 'corpcustotherissuer.pidNumber'],
  ['EMIRATES_ID', 'EMIRATES_ID'],
  ['PHOTO', 'PHOTO'],
  ['OTHER_DOCS', 'PP'],
  ['AOCHKLIST', 'corpcustaochklist'],
  ['ACC_OPEN', 'corpcustcrs'],
  ['CRS_PERSON', 'crscontrolpersoninfo'],
  ['KYC_ENTITY', 'corpcustkycentsectionb'],
  ['KYC_INDIVIDUAL', answeredByAll],
  ['AECB', 'corpcustaecb'],
  ['INDEMNITY', 'corpcustindemnity'],
  ['BALANCE_CHECK', ''], // asked again until the terms are accepted
  ['DTC', 'corpCustCif.accountNumber'],
  ['QOVA_DIR_FORM', 'corpcustibbasic.DATE_DT'],
  ['ACCOUNT_NUMBER', ''],
];

/** Existing customers' documents are at the bank; a referral needs no trade licence. */
const leftOut: Record<string, readonly ScreenKey[]> = {
  ETB: ['ISSUING_AUTHORITY', 'TRADE_LICENSE', 'TRADE_FORM', 'EMIRATES_ID', 'PHOTO', 'OTHER_DOCS'],
  REFERRAL: ['ISSUING_AUTHORITY', 'TRADE_LICENSE', 'TRADE_FORM'],
};

/** The forms that a company must have sent before it gets an account. */
const forms: readonly ScreenKey[] = ['TRADE_FORM', 'ACC_OPEN', 'CRS_PERSON', 'KYC_ENTITY', 'KYC_INDIVIDUAL', 'AECB', 'INDEMNITY'];

const member = (part: unknown, name: string) => (part as Record<string, unknown> | undefined)?.[name];

function roadOf({ context, records }: Application) {
  const isUnwanted = (screen: ScreenKey) => screen === 'QOVA_DIR_FORM' && member(records['corpcustaccinfo'], 'internetBanking') === '0';
  return stages.filter(([screen]) => !leftOut[context]?.includes(screen) && !isUnwanted(screen));
}

function holds(application: Application, proof: string): boolean {
  const { records } = application;
  if (proof === answeredByAll) return personsOf(application).every(({ ID }) => member(records[proof], ID));
  return isConfirmed(application, proof) || !!proof.split('.').reduce<unknown>(member, records);
}

export const missingForm = (application: Application): ScreenKey | undefined =>
  roadOf(application).find(
    ([screen, proof]) => forms.includes(screen) && (!holds(application, proof) || namesStranger(application, screen)),
  )?.[0];

/** The form may give a power of attorney to a person who has been removed from the company since. */
function namesStranger(application: Application, screen: ScreenKey): boolean {
  const { corpcustkycentauthsign: company, corpcustkycindaddlinfo: signatories } = application.records;
  const attorneys: Partial<Record<ScreenKey, readonly unknown[]>> = {
    KYC_ENTITY: [member(company, 'authSignName')],
    KYC_INDIVIDUAL: Object.values(signatories ?? {}).map((answers) => member(answers, 'nameOnGPA')),
  };
  const names = personsOf(application).map(({ NAME }) => NAME);
  return !!attorneys[screen]?.some((attorney) => attorney && !names.includes(attorney as string));
}

export function summaryOf(application: Application): { corpcustsummary: Summary } {
  const road = roadOf(application);
  const reached = member(application.records['updatestage'], 'currentStage');
  const done = Math.max(
    road.findLastIndex(([, proof]) => holds(application, proof)) + 1,
    road.findIndex(([screen]) => screen === reached),
  );
  const steps = road.length - 1;
  return {
    corpcustsummary: {
      completionPercentage: String(Math.round((100 * done) / steps)),
      pendingStages: String(steps - done),
      completionStageSl: String(done),
      currentStageSl: String(done + 1),
      currentStage: road[done][0],
    },
  };
}
