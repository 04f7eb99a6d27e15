// Of a day without a meal the server has no figures.

interface NutrientIntake {
  percent?: number
  in?: number
  recommend?: number
}

type NutrientName = 'carbohydrate' | 'protein' | 'fat' | 'dietary_fiber'
export type Nutrition = Record<NutrientName, NutrientIntake>

export interface MealIntake {
  calorie?: number
  categories: string[]
  series_data: number[]
}

interface KcalBudget {
  /** Still available */
  kcal?: number
  recommend_kcal?: number
  in_kcal?: number
}

export interface DailyNutrition {
  nutrition: Nutrition
  stat: KcalBudget
  breakfast: MealIntake
  lunch: MealIntake
  dinner: MealIntake
}

export interface NutritionReport {
  description?: string
  stat: KcalBudget & { order_count?: number; calorie?: number }
  today_nutrition: Nutrition
  x: string[]
  y: number[]
}

/** `type`: 1 high, 2 low, 3 suitable */
interface KcalRange {
  in_kcal?: number
  recommend_kcal?: string
  type?: number
}
interface SupplyRange {
  in_can?: number
  recommend_can?: string
  type?: number
}
export interface ChartSlice {
  name: string
  value: number
}

export interface NutritionReportDetail {
  stat: { order_count?: number; calorie?: number }
  heat: Partial<Record<'today' | 'last_day' | 'top_once' | 'week' | 'last_week' | 'top_day', number>>
  /** Numbers of kinds of food */
  type: Partial<Record<'today' | 'last_day' | 'week' | 'last_week', number>>
  heatRadio: Record<'breakfast' | 'lunch' | 'dinner' | 'total', KcalRange>
  supplyRatio: Record<NutrientName, SupplyRange>
  x: string[]
  y: number[]
  kcalChart: ChartSlice[]
  energyChart: ChartSlice[]
}
