import { operation } from '@/shell/operation'

declare module '@/shell/changedData' {
  interface Changes {
    competition?: string | number | true
  }
}

export const findCompetitions = operation<{ page: 1; pagesize: 0; search_time_index: number }>()({
  path: 'uniapp/competition/findComData',
  session: 'whole',
  answer: {
    com_list: [{ id: 0, com_name: '', startTimeStr: '', get_grade_num: 0, total_num: 0 }],
  },
})

/** What the server takes as one text. */
interface Text {
  data: string
}

export const saveCompetition = operation<Text>()({
  path: 'uniapp/competition/saveCompetition',
  session: 'whole',
  json: true,
  answer: { competiton_id: 0 },
})

/** Refuses whoever does not take part. */
export const findParticipant = operation<{ stu_id: number; competiton_id: number }>()({
  path: 'uniapp/competition/findCompetitonStu',
  session: 'whole',
  json: true,
  answer: {},
})

export const findCandidate = operation<{ page: 1; pagesize: 0; id: number }>()({
  path: 'uniapp/competition/findStudentData',
  session: 'whole',
  answer: { studentItemList: [{ id: 0, name: '未知', head_img: '', class_name: '暂无', org_name: '暂无' }] },
})

export type Candidate = Awaited<ReturnType<typeof findCandidate>>['studentItemList'][number]

/** The results of a competition, or of one student in it. */
export const findResults = operation<{ page: 1; pagesize: 0; com_id: string; stu_id?: string }>()({
  path: 'uniapp/competition/findComerData',
  session: 'whole',
  emptyWhenRefused: true,
  answer: {
    competitionDetails: [
      {
        stuid: 0,
        stuname: '',
        addtime: '',
        achievement: '',
        record: '',
        headImg: '',
        /** JSON text of a list of paths. */
        imgjson: '',
      },
    ],
  },
})

export const saveResult = operation<Text>()({
  path: 'uniapp/competition/saveStudentData',
  session: 'whole',
  json: true,
  answer: {},
})
