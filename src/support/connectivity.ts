import { install } from '../frame/ops.ts'
import { showToast } from './toast.ts'

declare module '../frame/ops.ts' {
  interface Ops {
    ZeluNet: typeof ZeluNet
  }
}

/** Whether the phone is online, and what to say when it isn't. */
export const ZeluNet = {
  /** False only when the platform reports that the device is offline. */
  online: (): boolean => navigator.onLine !== false,

  /** For whatever needs the network: true when it is there, otherwise the person is told. */
  need(message = 'برای استفاده از این بخش باید به اینترنت وصل باشید.'): boolean {
    const online = ZeluNet.online()
    if (!online) ZeluNet.toast(message)
    return online
  },

  toast: (message: string): void => showToast('اتصال اینترنت برقرار نیست', message),
}

addEventListener('offline', () =>
  showToast(
    'اتصال اینترنت قطع شد',
    'ارزیابی‌ها و تمرین‌ها روی همین دستگاه ادامه دارند. ورود به حساب و پشتیبانی به اینترنت نیاز دارد.',
  ),
)
addEventListener('online', () => showToast('اتصال اینترنت دوباره برقرار شد'))

install({ ZeluNet })
Object.assign(window, { ZeluNet })
