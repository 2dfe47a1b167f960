import { holds } from '@/shell/session'

/** Whose sales the user sees: 3 everybody's, 2 those of his people, 1 his own. */
export const marketingScope = () => (holds('营销-所有') ? 3 : holds('营销-下级') ? 2 : 1)
