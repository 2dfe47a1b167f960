import type { Route } from '@/platform/pageStack'

export default [
  {
    path: '/pages/afterclassComment/afterclassComment',
    pullDown: true,
    load: () => import('./comments/afterclassComment.vue'),
  },
  {
    path: '/pages/teacherRecord/teacherRecord',
    load: () => import('./competitions/teacherRecord.vue'),
  },
  {
    path: '/pages/teaComment/teaComment',
    load: () => import('./comments/teaComment.vue'),
  },
  {
    path: '/pages/teaCommentByFollow/teaCommentByFollow',
    load: () => import('./comments/teaCommentByFollow.vue'),
  },
  {
    path: '/pages/arrangeWork/arrangeWork',
    pullDown: true,
    load: () => import('./homework/arrangeWork.vue'),
  },
  {
    path: '/pages/workDet/workDet',
    pullDown: true,
    load: () => import('./homework/workDet.vue'),
  },
  {
    path: '/pages/releaseWork/releaseWork',
    load: () => import('./homework/releaseWork.vue'),
  },
  {
    path: '/pages/parentEvaluation/parentEvaluation',
    pullDown: true,
    load: () => import('./comments/parentEvaluation.vue'),
  },
  {
    path: '/pages/starRating/starRating',
    load: () => import('./competitions/starRating.vue'),
  },
  {
    path: '/pages/recordResults/recordResults',
    load: () => import('./competitions/recordResults.vue'),
  },
  {
    path: '/pages/noComment/noComment',
    load: () => import('./competitions/noComment.vue'),
  },
  {
    path: '/pages/huipinglv/huipinglv',
    pullDown: true,
    load: () => import('./comments/huipinglv.vue'),
  },
  {
    path: '/pages/studentHomeWork/studentHomeWork',
    load: () => import('./homework/studentHomeWork.vue'),
  },
  {
    path: '/pages/commentList/commentList',
    load: () => import('./comments/commentList.vue'),
  },
  {
    path: '/pages/commentListByFollow/commentListByFollow',
    pullDown: true,
    load: () => import('./comments/commentListByFollow.vue'),
  },
] satisfies Route[]
