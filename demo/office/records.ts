import type { DecidedStep } from '../../src/approvals/data'

declare module '../school' {
  interface School {
    /** Who decides on each service of the office, by its name. */
    officeApprovers: Map<string, DecidedStep[]>
  }
}
