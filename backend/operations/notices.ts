/*
 * Lists, creates and deletes the notices held in a company's notices array. Creation and deletion
 * go through requireCompany and use its result unchecked, while the list uses findCompany and is
 * empty for an unknown key. Listed and new notices pass through toAnswer, which adds the schedule
 * status.
 */
import type {Company, Notice} from '../data/company.types'
import {makeNotice} from '../data/newCompany'
import {newestFirst, scheduleStatusOf} from '../data/noticeRules'
import {findCompany} from '../data/state'
import {type Call, requireCompany} from './call'

interface NoticeInput {
  companyKey: string
  title: string
  body?: string | null
  usuarioCi?: string | null
  notificationType?: string | null
  imageUrl?: string | null
  linkUrl?: string | null
  linkLabel?: string | null
  publishAt?: string | null
  expiresAt?: string | null
}

/**
 * The status is worked out for each answer rather than stored.
 */
const toAnswer = (company: Company, notice: Notice) => ({
  ...notice,
  companyKey: company.companyToken,
  scheduleStatus: scheduleStatusOf(notice),
})

export const noticeOperations = {
  adminInAppNotifications({companyKey, limit}: {companyKey: string; limit?: number | null}, {state}: Call) {
    const company = findCompany(state, companyKey)
    const notices = company ? newestFirst(company.notices).slice(0, limit ?? undefined) : []
    // The assertion on company holds because notices is empty whenever company is missing, so the
    // callback never runs then.
    return notices.map(notice => toAnswer(company!, notice))
  },

  createInAppNotification({companyKey, title, ...input}: NoticeInput, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // The cleaned fields follow the spread so that they replace the raw input. A blank usuarioCi
    // becomes null and an empty type becomes 'announcement'.
    const notice = makeNotice(company, title, {
      ...input,
      usuarioCi: input.usuarioCi?.trim() || null,
      notificationType: input.notificationType || 'announcement',
    })
    company.notices.push(notice)
    return toAnswer(company, notice)
  },

  deleteInAppNotification({id, companyKey}: {id: string; companyKey: string}, {state}: Call) {
    const company = requireCompany(state, companyKey)
    // Ids are compared as text, so '7' removes a notice whose id is the number 7. The lengths must
    // be compared before the shorter list replaces the old one.
    const kept = company.notices.filter(notice => String(notice.id) !== id)
    const isDeleted = kept.length < company.notices.length
    company.notices = kept
    return isDeleted
  },
}
