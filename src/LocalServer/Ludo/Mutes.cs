using System.Text.Json;
using Common;

namespace Vorna.LocalServer.Ludo;

/// <summary>Whoever floods a table with words is muted for a while. He plays on, and can still say the ready phrases.</summary>
[Service]
public sealed class Mutes(ServerClock clock)
{
    const int LinesAtOnce = 12;

    /// <summary>So begin the texts that stand for the faces of the game.</summary>
    const string Face = "icon_emoji_";

    static readonly TimeSpan length = TimeSpan.FromMinutes(5);

    static readonly string[] texts =
    [
        "That was a lot at once. You can write again in a few minutes.", "كان هذا كثيرًا دفعة واحدة. يمكنك الكتابة مجددًا بعد دقائق.",
        "Eso fue mucho de golpe. Podrás escribir en unos minutos.", "Foi muita coisa de uma vez. Você pode escrever em alguns minutos.",
    ];

    readonly Dictionary<int, Allowance> allowances = [];
    readonly Dictionary<int, TimeSpan> ends = [];

    /// <summary>When the player may write again, in milliseconds; 0 when he may.</summary>
    public long EndFor(int player) => ends.TryGetValue(player, out var end) && end > clock.Elapsed ? clock.Milliseconds + (long)(end - clock.Elapsed).TotalMilliseconds : 0;

    /// <summary>Phrases and faces stay open to those who are muted.</summary>
    public static bool IsReady(string text) => ReadyPhrases.All.Contains(text) || IsFace(text);

    public static bool IsFace(string text) => text.StartsWith(Face, StringComparison.Ordinal);

    /// <summary>Whether he may say this now. What he is told when that has just ended goes to <paramref name="tell"/>.</summary>
    public bool Allows(int player, string text, Action<object> tell)
    {
        if (IsReady(text))
            return true;
        if (EndFor(player) > 0)
            return false;
        if (!allowances.TryGetValue(player, out var allowance))
            allowances[player] = allowance = new Allowance(LinesAtOnce, 1);
        if (allowance.Take(clock.Elapsed))
            return true;
        ends[player] = clock.Elapsed + length;
        Tell(player, tell);
        return false;
    }

    public void Tell(int player, Action<object> tell)
    {
        if (EndFor(player) is > 0 and var end)
            tell(new ChessGame.PlayerBanResponse { banExpireTime = end, toastText = Notice });
    }

    /// <summary>What he is told, as clients read it.</summary>
    public static string Notice => JsonSerializer.Serialize(InAllLanguages, JsonText.Options);

    public static IEnumerable<MultiLanguageConfig> InAllLanguages =>
        texts.Select(static (text, place) => new MultiLanguageConfig { languageId = (LanguageIdPelmar)(place + 1), Content = text });
}
