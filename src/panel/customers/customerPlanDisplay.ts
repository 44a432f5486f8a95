/** What a customer has: the server's summary, else the plan and its number in the CRM. */
export function customerPlanDisplay(customer: {
  plan?: string | null
  serviceTier?: string | null
  externalCrmId?: string | null
  servicesSummary?: string | null
}): string {
  const plan = (customer.plan?.trim() || customer.serviceTier) ?? ''
  const crmId = customer.externalCrmId?.trim() ?? ''
  const summary = customer.servicesSummary?.trim()
  if (summary) return summary
  return plan && crmId && plan !== crmId ? `${plan} · CRM: ${crmId}` : plan || crmId || '—'
}
