using System.Text.Json;

namespace Vorna.LocalServer;

/// <summary>What the server's own players say in the rooms, in four languages, from assets/Rooms/talk.json.</summary>
[Service]
public sealed class Phrases(ServerOptions options)
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip };

    /// <summary>Read when somebody first comes into a room.</summary>
    readonly Lazy<Dictionary<string, Language>> languages = new(() =>
    {
        var file = Path.Combine(options.AssetsFolder, "Rooms", "talk.json");
        return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, Language>>(File.ReadAllText(file), format)! : [];
    });

    /// <param name="Heard">Words by which a line is understood, by what it is about.</param>
    /// <param name="Answers">Answers, by what the line was about.</param>
    /// <param name="Talks">Each is a few lines for different people.</param>
    public sealed record Language(
        Dictionary<string, string[]> Heard, Dictionary<string, string[]> Answers, string[] Welcome, string[] Farewell, string[] Seated, string[] Won, string[] Lost,
        string[] Arrive, string[] Leave, string[][] Talks, string[] Thanks, string[] Wow, string[] Phrases,
        string[] Declines, string[] Advertises, string[] Nags, string[] Sorry, string[] Relieved, string[] Joins, string[] Helps, string[] Backgrounds, string[] Music);

    /// <param name="number">1 to 4, as players choose it. Null when nothing is known to say.</param>
    public Language? In(int number) => languages.Value.GetValueOrDefault(Languages.CodeOf(number));

    /// <summary>Answers to a line in the language in which it was written, as far as that can be seen; otherwise in the writer's own.</summary>
    public string[] AnswersTo(string line, int number)
    {
        var words = Plain(line);
        foreach (var language in Languages.Codes.Select((_, place) => In(place + 1)).Prepend(In(number)).OfType<Language>())
            foreach (var (subject, signs) in language.Heard)
                if (Array.Exists(signs, sign => words.Contains(Plain(sign), StringComparison.Ordinal)))
                    return language.Answers[subject];
        return In(number)?.Answers[line.AsSpan().ContainsAny('?', '؟') ? "question" : "other"] ?? [];
    }

    static string Plain(string text) => $" {string.Concat(text.Select(letter => char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : ' '))} ";
}
