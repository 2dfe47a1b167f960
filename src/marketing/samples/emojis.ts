/** The pictures of the comment panel, each with what it writes. */
const faces = '😁咧嘴笑 😠生气 😆笑歪了 😂笑哭了 😊微笑 😜调皮 🤭捂嘴 🤗紧抱 😒鄙视 🙄白眼'
const moods = '🤪鬼脸 😟皱眉 😌如稀重负脸 😭大声哭泣 😱恐惧尖叫 😅汗流满面 😳脸红 😣痛苦 😨可怕 😵焦头烂额'
const things = '❤️红心 💔心碎 👏拍手 🙏保佑 🤝握手 😈魔鬼 👻幽灵 🎉庆祝1 🎊庆祝2 👑皇冠'

export const emojis = [faces, moods, things]
  .flatMap((row) => row.split(' '))
  .map((one) => {
    const at = one.search(/[\u4e00-\u9fff]/)
    return { picture: one.slice(0, at), label: `[${one.slice(at)}]` }
  })
