/** What the app itself finds wrong with an answer or a file, in words for the user. */
export class Complaint extends Error {
  override name = 'Complaint'
}
