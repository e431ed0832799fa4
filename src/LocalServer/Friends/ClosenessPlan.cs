using Common;
using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>The levels of a friendship and what they bring, as clients show them. Pictures are those of the game.</summary>
static class ClosenessPlan
{
    static readonly string[] chatPicture = ["Chat picture", "صورة المحادثة", "Fondo del chat", "Fundo da conversa"];

    /// <summary>The level from which on a conversation has another picture.</summary>
    static readonly (int Level, string Picture)[] pictures = [(2, "cover-garden"), (3, "cover-cafe"), (4, "cover-sunset"), (5, "cover-night")];

    static readonly string[] medal = ["Medal", "وسام", "Medalla", "Medalha"];

    /// <summary>The medal that close friends are honoured with; the levels that bring it stand with the medals.</summary>
    const int Medal = 14, FirstOfMedals = 100;

    static readonly (int Level, string Ribbon)[] medals = [(2, "medal-bronze"), (3, "medal-silver"), (4, "medal-gold"), (5, "medal-noble")];

    public static IntimacyLevelConfigResponse Levels(int[] points)
    {
        var answer = new IntimacyLevelConfigResponse();
        for (var level = 1; level < points.Length - 1; level++)
        {
            var config = new IntimacyLevelConfigProto { Level = level, needNum = points[level + 1], iconUrl = Icon($"bond-{level}") };
            config.privilegeIds = [.. pictures.Where(picture => picture.Level == level).Select(picture => picture.Level),
                .. medals.Where(medal => medal.Level == level).Select(medal => FirstOfMedals + medal.Level)];
            answer.Configs.Add(config);
        }
        foreach (var (level, picture) in pictures)
        {
            answer.privilegeConfigs.Add(new PrivilegeConfigProto
            {
                Id = level,
                Type = IntimacyPrivilegeEnum.PrivateChatBackground,
                secondaryType = level,
                iconUrl = Icon(picture),
                rewardJson = $$"""{"ImgUrl":"Textures/Look/{{picture}}"}""",
                Names = [.. InAll(chatPicture)],
            });
        }
        foreach (var (level, ribbon) in medals)
        {
            answer.privilegeConfigs.Add(new PrivilegeConfigProto
            {
                Id = FirstOfMedals + level,
                Type = IntimacyPrivilegeEnum.Medal,
                secondaryType = level,
                rewardId = Medal,
                iconUrl = Icon(ribbon),
                Names = [.. InAll(medal)],
            });
        }
        return answer;
    }

    static string Icon(string picture) => $$"""{"ImgIconUrl":"Textures/Look/{{picture}}"}""";

    static IEnumerable<CommonMultiLanguageConfig> InAll(string[] words) =>
        words.Select((word, place) => new CommonMultiLanguageConfig { languageId = (LanguageIdPelmar)(place + 1), Content = word });

    public static IEnumerable<IntimacyAddConfigProto> Ways(int diamonds, int gifts, int forGame, int games, int forTalk, int talks) =>
    [
        Gifts(IntimacyTastEnum.SendGiftDiamond, diamonds, gifts),
        GoOn(Gifts(IntimacyTastEnum.SendGiftDiamondNoLimit, diamonds, limit: 0), after: IntimacyTastEnum.SendGiftDiamond),
        Way(IntimacyTastEnum.PlayTogether, 1, forGame, games, "Play together", "العبا معًا", "Jueguen juntos", "Joguem juntos"),
        Way(IntimacyTastEnum.ContinuousPrivateChatDays, 1, forTalk, talks, "Talk seven days in a row", "تحدثا سبعة أيام متتالية", "Hablen siete días seguidos", "Conversem sete dias seguidos"),
    ];

    static IntimacyAddConfigProto Gifts(IntimacyTastEnum type, int diamonds, int limit) =>
        Way(type, diamonds, 1, limit, "Send each other gifts", "تبادلا الهدايا", "Háganse regalos", "Troquem presentes");

    /// <summary>It takes the other one's place once that is done.</summary>
    static IntimacyAddConfigProto GoOn(IntimacyAddConfigProto way, IntimacyTastEnum after)
    {
        way.parentType = way.lastType = after;
        return way;
    }

    static IntimacyAddConfigProto Way(IntimacyTastEnum type, int number, int points, int limit, params string[] names) =>
        new() { Type = type, baseNum = number, intimacyNum = points, Limit = limit, Names = [.. InAll(names)] };
}
