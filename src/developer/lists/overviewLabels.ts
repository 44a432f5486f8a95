/*
 * Turns a row of the overview into what is shown of it: label and badge for the list's health,
 * label and text colour for its use, and a name. Nothing is kept between calls.
 */
import type {IptvOverviewRow} from '../api/lists'

type Badge = {backgroundColor: string; borderColor: string; color: string}

const green: Badge = {backgroundColor: '#dcfce7', borderColor: '#bbf7d0', color: '#166534'}
const red: Badge = {backgroundColor: '#fee2e2', borderColor: '#fecaca', color: '#991b1b'}
const amber: Badge = {backgroundColor: '#fef9c3', borderColor: '#fef08a', color: '#854d0e'}

/**
 * The ok entry must stay, since readHealth borrows its label for a listHealth that has no entry
 * here.
 */
const healths: Record<string, {label: string; badge: Badge}> = {
  ok: {label: 'Catálogo OK', badge: green},
  sin_url: {label: 'Sin URL de lista', badge: red},
  sin_canales: {label: 'Sin canales en catálogo', badge: amber},
}

/** A state that isn't known yet is no trouble, but not green either. */
export const readHealth = ({listHealth}: IptvOverviewRow) =>
  healths[listHealth ?? ''] ?? {label: healths.ok.label, badge: amber}

export const isInUse = ({usoTv}: IptvOverviewRow) => usoTv === 'en_uso'

export const readUsage = (row: IptvOverviewRow) =>
  isInUse(row)
    ? {label: 'En uso (reproducciones)', color: '#15803d'}
    : {label: 'Sin reproducciones aún', color: '#64748b'}

/**
 * An empty name gives way to the key too, as || is used and not ??.
 */
export const readCompanyName = ({companyName, companyKey}: IptvOverviewRow) => companyName || companyKey
