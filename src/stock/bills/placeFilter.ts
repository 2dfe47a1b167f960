/** Where goods lie, as lists are narrowed by it: a campus, and one of its warehouses. */
import { pickOrg } from '@/controls/pickers/pickOrg'
import { none, type Side } from './bill'
import { pickAnyWarehouse } from './pickFor'

export const anywhere: Side = { org: none, warehouse: none }

/** Another campus has other warehouses. */
async function chooseOrg({ org }: Side): Promise<Side | undefined> {
  const picked = await pickOrg(org.id, { one: true, own: true, orAll: true })
  const id = Number(picked?.orgId)
  if (!picked || id === org.id) return undefined
  return { org: id ? { id, name: picked.orgName } : none, warehouse: none }
}

async function chooseWarehouse({ org, warehouse }: Side): Promise<Side | undefined> {
  const picked = await pickAnyWarehouse(org.id, warehouse)
  return picked && { org, warehouse: picked }
}

/** Sections of a filter whose wishes have a `place`. */
export const placeSections = [
  { title: '校区', pick: { name: 'place', text: ({ org }: Side) => org.name, choose: chooseOrg } },
  {
    title: '仓库',
    pick: { name: 'place', text: ({ warehouse }: Side) => warehouse.name, choose: chooseWarehouse },
  },
] as const
