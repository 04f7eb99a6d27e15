interface Section {
  title: string
  /** Each step in parts: what stands in 【】 is on the app's own tiles and buttons. */
  steps: string[][]
}

const section = (title: string, ...steps: string[]): Section => ({
  title,
  steps: steps.map(step => step.split(/(【[^】]+】)/).filter(Boolean)),
})

export const GUIDE = [
  section(
    '一、下单发货',
    '打开【地址管理】，一键复制仓库地址，让商家把商品寄到仓库。可先设置海外收货地址，打包时会自动填入，也可再修改。',
    '把快递单号复制到【包裹预报】，即可全程跟踪包裹；没有预报的商品可通过包裹认领找回。',
    '选择物品品类，不确定时选择相近的一类。',
    '点击【确认并添加】完成预报，等待入库。',
  ),
  section(
    '二、包裹入仓',
    '仓库分拣并扫描入库，入库后免费存放。',
    '收到入库通知后，请在【已入库】中核对商品。',
  ),
  section(
    '三、申请打包',
    '包裹到齐后打开【已入库】，勾选要寄出的包裹，点击【提交】。',
    '确认或修改收货地址，选择集运线路。',
    '打包要求可写在备注里，点击【确定】提交申请。',
  ),
  section('四、支付运费', '打包完成后您会收到付款通知，点开即可前往付款。'),
  section('五、等待签收', '付款后，在【查物流】中输入单号，即可查看运输进度。'),
]
