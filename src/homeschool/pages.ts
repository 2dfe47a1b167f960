import type { PageEntry } from '@/platform/pageStack'

export default [
  {
    path: '/pages/afterclassComment/afterclassComment',
    title: '课后点评',
    pullDown: true,
    load: () => import('./comments/afterclassComment.vue'),
  },
  {
    path: '/pages/teacherRecord/teacherRecord',
    title: '点评记录',
    load: () => import('./competitions/teacherRecord.vue'),
  },
  {
    path: '/pages/teaComment/teaComment',
    title: '点评学员',
    load: () => import('./comments/teaComment.vue'),
  },
  {
    path: '/pages/teaCommentByFollow/teaCommentByFollow',
    title: '点评学员',
    load: () => import('./comments/teaCommentByFollow.vue'),
  },
  {
    path: '/pages/arrangeWork/arrangeWork',
    title: '布置作业',
    pullDown: true,
    load: () => import('./homework/arrangeWork.vue'),
  },
  {
    path: '/pages/workDet/workDet',
    title: '作业详情',
    pullDown: true,
    load: () => import('./homework/workDet.vue'),
  },
  {
    path: '/pages/releaseWork/releaseWork',
    title: '发布作业',
    load: () => import('./homework/releaseWork.vue'),
  },
  {
    path: '/pages/parentEvaluation/parentEvaluation',
    title: '家长评价',
    pullDown: true,
    load: () => import('./comments/parentEvaluation.vue'),
  },
  {
    path: '/pages/starRating/starRating',
    title: '星级考评',
    load: () => import('./competitions/starRating.vue'),
  },
  {
    path: '/pages/recordResults/recordResults',
    title: '记录成绩',
    load: () => import('./competitions/recordResults.vue'),
  },
  {
    path: '/pages/noComment/noComment',
    title: '未点评',
    load: () => import('./competitions/noComment.vue'),
  },
  {
    path: '/pages/huipinglv/huipinglv',
    title: '回评率统计',
    pullDown: true,
    load: () => import('./comments/huipinglv.vue'),
  },
  {
    path: '/pages/studentHomeWork/studentHomeWork',
    title: '学员作业',
    load: () => import('./homework/studentHomeWork.vue'),
  },
  {
    path: '/pages/commentList/commentList',
    title: '点评列表',
    load: () => import('./comments/commentList.vue'),
  },
  {
    path: '/pages/commentListByFollow/commentListByFollow',
    title: '点评列表',
    pullDown: true,
    load: () => import('./comments/commentListByFollow.vue'),
  },
] satisfies PageEntry[]
