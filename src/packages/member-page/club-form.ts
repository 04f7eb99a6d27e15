import type { ClubApplication } from '@/api/commerce'

interface ClubField {
  name: keyof ClubApplication
  label: string
  hint: string
  /** Told when it is missing; an optional field has none. */
  missing?: string
}
const asked = (name: keyof ClubApplication, label: string): ClubField => ({
  name,
  label,
  hint: `请输入您的${label}`,
  missing: `请输入您的${label}`,
})

/** In the order of the form, in which they are checked too */
export const CLUB_FIELDS: ClubField[] = [
  asked('name', '姓名'),
  asked('wx_name', '微信名'),
  asked('wx_no', '微信号'),
  asked('location', '目前所在城市'),
  asked('company_name', '公司名称'),
  asked('industry_name', '行业类别'),
  asked('business', '主营业务'),
  { name: 'join_time', label: '入会日期', hint: '请选择入会日期', missing: '请选择入会日期' },
  { name: 'referrer', label: '推荐人(选填)', hint: '请输入您的推荐人' },
  {
    name: 'search_changes',
    label: '当前寻找的合作机会',
    hint: '请填写',
    missing: '请填写当前寻找的合作机会',
  },
  { name: 'allow_bussiness_dock', label: '是否接受商业对接', hint: '', missing: '请选择是否接受商业对接' },
]

export const emptyApplication = (): ClubApplication => ({
  name: '',
  wx_name: '',
  wx_no: '',
  location: '',
  company_name: '',
  industry_name: '',
  business: '',
  join_time: '',
  referrer: '',
  search_changes: '',
  allow_bussiness_dock: '',
})

/** What to tell about the first field that is still empty; empty when the form is complete. */
export const firstMissing = (application: ClubApplication) =>
  CLUB_FIELDS.find(({ name, missing }) => missing && application[name] === '')?.missing ?? ''
