/** The answers of a buyer, kept as "name:value;name:value". What follows a second colon is not shown. */
export const formAnswers = (formStr: string) =>
  formStr
    .split(';')
    .map((part) => part.split(':'))
    .flatMap(([name = '', value]) => (value === undefined ? [] : [{ name, value }]))
