declare module '../school' {
  interface School {
    campuses: Campus[]
    roles: Role[]
    staff: Staff[]
    /** Wrong passwords, by login name. */
    failedLogins: Map<string, number>
  }
}

export interface Campus {
  orgId: number
  orgName: string
}

export interface Staff {
  userId: number
  username: string
  password: string
  trueName: string
  workNo: string
  tel: string
  jobDate: string
  avatarUrl: string
  roleIds: number[]
  orgIds: number[]
}

export interface Role {
  roleId: number
  roleName: string
  authors: string[]
}
