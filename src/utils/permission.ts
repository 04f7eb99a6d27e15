import { openAppSettings, requestPermission } from '@/platform/device'
import { currentPage } from '@/platform/pages'
import { showModal } from './toast'

interface PermissionRequest {
  permission: 'camera' | 'photos'
  /** Its name for the user, such as "摄像头". */
  permissionName: string
}

/** True once the permission is granted; false when the user declines to go to the settings. */
export async function getPermission({ permission, permissionName }: PermissionRequest): Promise<boolean> {
  const page = currentPage()
  if (await requestPermission(permission)) return true
  const content = `您拒绝了${permissionName}权限，将导致部分功能不能正常使用，去设置权限？`
  if (!(await showModal({ title: '提示', content, showCancel: true }, page))) return false
  await openAppSettings()
  return requestPermission(permission)
}
