using Engine.Graphics;

namespace Scenes.Kit;

/// <summary>The kit's demonstration texts: five languages, four scripts, both reading directions.</summary>
static class DemoTexts
{
    public static readonly string[] Languages = ["en", "ja", "ko", "zh", "ar"];

    static readonly Dictionary<string, string[]> Table = new()
    {
        ["play"] = ["Play", "プレイ", "플레이", "开始", "العب"],
        ["claim"] = ["Claim", "受け取る", "받기", "领取", "استلم"],
        ["more"] = ["More", "もっと", "더보기", "更多", "المزيد"],
        ["leave"] = ["Leave", "やめる", "나가기", "离开", "غادر"],
        ["level"] = ["Level {0}", "レベル {0}", "레벨 {0}", "第 {0} 关", "المستوى {0}"],
        ["settings"] = ["Settings", "設定", "설정", "设置", "الإعدادات"],
        ["music"] = ["Music", "音楽", "음악", "音乐", "الموسيقى"],
        ["sound"] = ["Sound", "効果音", "효과음", "音效", "المؤثرات"],
        ["dark"] = ["Dark mode", "ダークモード", "다크 모드", "深色模式", "الوضع الداكن"],
        ["language"] = ["Language", "言語", "언어", "语言", "اللغة"],
        ["own"] = ["English", "日本語", "한국어", "简体中文", "العربية"],
        ["help"] = ["Help", "ヘルプ", "도움말", "帮助", "مساعدة"],
        ["restart"] = ["Restart", "やり直す", "다시 시작", "重新开始", "أعد المحاولة"],
        ["daily"] = ["Daily", "日間", "일간", "每日", "يومي"],
        ["weekly"] = ["Weekly", "週間", "주간", "每周", "أسبوعي"],
        ["ever"] = ["All time", "総合", "전체", "总榜", "الكل"],
        ["name"] = ["Your name", "あなたの名前", "이름", "你的名字", "اسمك"],
        ["explain"] =
        [
            "Trays take the blocks they ask for. A full tray leaves, and the belt has room again.",
            "トレイは同じ色のブロックを受け取ります。いっぱいになったトレイは消えて、ベルトに空きができます。",
            "트레이는 원하는 블록을 받습니다. 가득 찬 트레이는 사라지고 벨트에 자리가 생깁니다.",
            "托盘会接收它需要的方块。装满的托盘会离开，传送带又有了空位。",
            "تأخذ الصواني القطع التي تطلبها. تغادر الصينية الممتلئة، ويصبح في الحزام متسع من جديد.",
        ],
        ["full"] = ["The belt is full", "ベルトが満杯です", "벨트가 가득 찼어요", "传送带满了", "الحزام ممتلئ"],
        ["on"] = ["Play on  {0}", "続ける  {0}", "계속하기  {0}", "继续  {0}", "تابع  {0}"],
        ["free"] = ["Free", "無料", "무료", "免费", "مجانًا"],
        ["time"] = ["2d 4h", "2日4時間", "2일 4시간", "2天4时", "يومان"],
        ["player"] = ["Player {0}", "プレイヤー {0}", "플레이어 {0}", "玩家 {0}", "اللاعب {0}"],
    };

    public static void NextLanguage(Canvas canvas) =>
        SetLanguage(canvas, Languages[(Array.IndexOf(Languages, canvas.Language) + 1) % Languages.Length]);

    public static void SetLanguage(Canvas canvas, string language)
    {
        var column = Array.IndexOf(Languages, language);
        canvas.Language = language;
        canvas.Translate = (key, arguments) =>
            string.Format(Table.TryGetValue(key, out var words) ? words[column] : key, arguments);
    }
}
