import {StyleSheet} from 'react-native'
import {nativeShadowStyle} from '../../ui/nativeShadowStyle'

export const CR_COLORS = {
  bg: '#f8f9fa',
  surface: '#ffffff',
  zebra: '#fafbfc',
  border: '#e2e8f0',
  borderLight: '#f1f5f9',
  textPrimary: '#1e293b',
  textSecondary: '#64748b',
  textMuted: '#94a3b8',
  brand: '#0B3D91',
  brandLight: '#eff6ff',
  success: '#16a34a',
  danger: '#dc2626',
  warning: '#d97706',
  tabActive: '#0B3D91',
  tabInactive: '#64748b',
} as const

export const crShadow = nativeShadowStyle({
  color: '#0f172a',
  offsetY: 2,
  opacity: 0.06,
  radius: 8,
  elevation: 2,
})
export const crShadowMd = nativeShadowStyle({
  color: '#0f172a',
  offsetY: 4,
  opacity: 0.1,
  radius: 16,
  elevation: 4,
})

const {surface, brand, danger, brandLight, border, textPrimary} = CR_COLORS

export const customerRegistryStyles = StyleSheet.create({
  btnPrimary: {borderColor: brand, backgroundColor: brand, ...crShadow},
  btnPrimaryText: {color: '#FFFFFF'},
  btnSecondary: {borderColor: border, backgroundColor: surface, ...crShadow},
  btnSecondaryText: {color: textPrimary},
  btnDanger: {borderColor: danger, backgroundColor: danger, ...crShadow},
  btnDangerText: {color: '#FFFFFF'},
  btnGhost: {borderColor: '#bfdbfe', backgroundColor: brandLight},
  btnGhostText: {color: brand},

  btnTeal: {borderColor: '#0f766e', backgroundColor: '#0f766e'},
  btnTealText: {color: '#FFFFFF'},
  btnGrey: {borderColor: '#64748b', backgroundColor: '#64748b'},
  btnGreyText: {color: '#FFFFFF'},
  btnGreen: {borderColor: '#86efac', backgroundColor: '#ecfdf5'},
  btnGreenText: {color: '#047857'},
  btnSoftDanger: {borderColor: '#fecaca', backgroundColor: '#fef2f2'},
  btnSoftDangerText: {color: '#b91c1c'},
  btnPlain: {borderColor: border, backgroundColor: CR_COLORS.bg},
  btnPlainText: {color: brand},

  card: {
    gap: 10,
    padding: 14,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: border,
    backgroundColor: surface,
    ...crShadow,
  },
  pill: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    overflow: 'hidden',
    borderRadius: 999,
    fontSize: 12,
    fontWeight: '700',
  },
  line: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10},
  hint: {color: CR_COLORS.textSecondary, fontSize: 13, lineHeight: 19},
  warning: {color: '#b45309', fontSize: 14, lineHeight: 20},
  caption: {
    color: CR_COLORS.textSecondary,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
  },
})
