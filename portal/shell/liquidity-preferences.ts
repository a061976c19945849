// Values that the liquidity windows and those who open them hand to one another.

function kept<Value = unknown>(): [set: (value: Value) => void, get: () => Value | undefined] {
  let value: Value | undefined;
  return [(next) => void (value = next), () => value];
}

const [setObj, getObj] = kept();
const [setSweepInitData, getSweepInitData] = kept();
const [setParticipatingAccList, getParticipatingAccList] = kept<unknown[]>();
const [setLoanAgrmntInitData, getLoanAgrmntInitData] = kept();
const [setLoanTransInitData, getLoanTransInitData] = kept();
const [setHolidayList, getHolidayList] = kept<unknown[]>();
const [setFlagCode, getFlagCode] = kept<string>();
const [setStmtCycInitData, getStmtCycInitData] = kept();
const accountNumbers = new Map<string, string>();

export const liquidityPreferences = {
  /** The list that a window was opened from: the window loads it again after a change. */
  setObj,
  getObj,
  setSweepInitData,
  getSweepInitData,
  setParticipatingAccList,
  getParticipatingAccList,
  setLoanAgrmntInitData,
  getLoanAgrmntInitData,
  setLoanTransInitData,
  getLoanTransInitData,
  setHolidayList,
  getHolidayList,
  setFlagCode,
  getFlagCode,
  setStmtCycInitData,
  getStmtCycInitData,
  /** By the element that shows it. */
  setAccNo: (elementId: string, account: string): void => void accountNumbers.set(elementId, account),
  getAccNo: (elementId: string): string | undefined => accountNumbers.get(elementId),
};
