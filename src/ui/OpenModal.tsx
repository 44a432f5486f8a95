import type {ReactNode} from 'react'
import {Modal, StyleSheet, useWindowDimensions} from 'react-native'
import {AnimatedEntrance} from './AnimatedEntrance'
import {useBackStep} from './useBackStep'

type OpenModalProps = {slides?: boolean; onClose?: () => void; children: ReactNode}

/** A layer over the whole window. It is open as long as it is drawn. */
export function OpenModal({slides, onClose, children}: OpenModalProps) {
  const {height} = useWindowDimensions()
  useBackStep(() => onClose?.(), {isOpen: !!onClose})
  // With an `animationType`, a browser counts it as open only after the animation: an alert that comes sooner lies below.
  return (
    <Modal visible transparent onRequestClose={onClose}>
      <AnimatedEntrance duration={250} distance={slides ? height : 0} style={StyleSheet.absoluteFill}>
        {children}
      </AnimatedEntrance>
    </Modal>
  )
}
