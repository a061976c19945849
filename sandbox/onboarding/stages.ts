import type { ScreenKey } from '../../onboarding/src/app/core/models/screen-id';
import type { Summary } from '../../onboarding/src/app/core/models/records';
import type { Application } from './applications';
import { personsOf } from './forms';

/** Has an entry for each signatory. */
const answeredByAll = 'corpcustkycindotherinfo';

/** The bank's own view of the road: a step is done once the bank holds its proof, a record, a member of one, or a document. */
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

export function summaryOf(application: Application): { corpcustsummary: Summary } {
  const { context, records, documents } = application;
  const member = (part: unknown, name: string) => (part as Record<string, unknown> | undefined)?.[name];
  const isUnwanted = (screen: ScreenKey) => screen === 'QOVA_DIR_FORM' && member(records['corpcustaccinfo'], 'internetBanking') === '0';
  const road = stages.filter(([screen]) => !leftOut[context]?.includes(screen) && !isUnwanted(screen));
  const holds = (proof: string) => {
    if (proof === answeredByAll) return personsOf(application).every(({ ID }) => member(records[proof], ID));
    return documents.has(proof) || !!proof.split('.').reduce<unknown>(member, records);
  };
  const reached = (records['updatestage'] as { currentStage?: string } | undefined)?.currentStage;
  const done = Math.max(road.findLastIndex(([, proof]) => holds(proof)) + 1, road.findIndex(([screen]) => screen === reached));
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
