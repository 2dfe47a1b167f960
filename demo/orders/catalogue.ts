/** What the school sells: its courses by the lesson and as packages. */
import type { OfferedCourse, OfferedPackage } from '../../src/orders/data'
import type { School } from '../school'

const packages = (courseId: number): OfferedPackage[] =>
  [
    { packageName: '年度课包48课时', count: 48, price: 7680, minPrice: 6912, maxFreeCount: 4 },
    { packageName: '学期课包24课时', count: 24, price: 4080, minPrice: 3876, maxFreeCount: 2 },
    { packageName: '体验课包8课时', count: 8, price: 880, minPrice: 880, maxFreeCount: 0 },
    { packageName: '畅学季卡', count: 0, price: 5400, minPrice: 5000, maxFreeCount: 0 },
  ].map((offer, place) => ({
    ...offer,
    packageId: courseId * 10 + place,
    packageType: offer.count ? 0 : 1,
    allowFreecount: offer.maxFreeCount ? 1 : 0,
  }))

/** A course with its packages. */
export function offerOf({ courses }: School, courseId: number) {
  const { id, name } = courses.find((one) => one.id === courseId)!
  const course: OfferedCourse = {
    id,
    name,
    price: 180,
    minPrice: 160,
    maxFreeCount: 2,
    allowFreecount: 1,
    isDiscount: 0,
    is_common: 0,
    class_id: 0,
    class_name: '',
    class_adviser: '',
    class_adviser_id: 0,
  }
  return { course, packages: packages(id) }
}
