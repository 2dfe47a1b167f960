/** The customer record, as far as the enrolment changes it. Whatever else it holds travels back with it. */
export const studentRecord = {
  id: 0,
  name: '',
  tel: '',
  /** 0 unknown, 1 male, 2 female. */
  sex: 0,
  idCar: '',
  birthdayDate: '',
  mainName: '',
  mainRelation: '',
  mainRelationType: 0,
  org_id: 0,
  orgName: '',
  /** The school. He may lack this id and those below: missing or 0, it goes back as it came. */
  campus_id: undefined as number | undefined,
  /** The school once more, where it was chosen here: the server knows it by two names. */
  schoolId: undefined as number | undefined,
  schoolName: undefined as string | undefined,
  campus: '',
  community_id: undefined as number | undefined,
  community: '',
  introducerId: undefined as number | undefined,
  introducer: '',
  /** Label groups as JSON text. */
  tags: '',
}
export type StudentRecord = typeof studentRecord
