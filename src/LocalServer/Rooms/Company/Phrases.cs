using System.Globalization;
using System.Text;

namespace Vorna.LocalServer;

/// <summary>What a line is about, and in which language it was written.</summary>
public readonly record struct Meaning(string Subject, int Language)
{
    public const string Danger = "danger", Sad = "sad", Question = "question", Other = "other";

    /// <summary>Whoever says such a thing is answered before anything else.</summary>
    public bool IsGrave => Subject is Danger or Sad;
}

/// <summary>What the server's own players say in the rooms, in four languages, from assets/Rooms/talk.json.</summary>
[Service]
public sealed class Phrases(ServerOptions options)
{
    /// <summary>As many as the bubble beside a player of the board shows.</summary>
    const int LettersAtTable = 25;

    /// <summary>Read when somebody first comes into a room.</summary>
    readonly Lazy<Dictionary<string, Language>> languages = new(() => DataFile.Read<Dictionary<string, Language>>(options, "Rooms/talk.json") ?? []);

    /// <param name="Heard">Words by which a line is understood, by what it is about. The first subject that fits counts.</param>
    /// <param name="Answers">Answers, by what the line was about.</param>
    /// <param name="AtTable">The same for a table of the board game, where others fit better.</param>
    public sealed record Language(
        Dictionary<string, string[]> Heard, Dictionary<string, string[]> Answers, Dictionary<string, string[]> AtTable, string[] Welcome, string[] Farewell, string[] Seated, string[] Won, string[] Lost,
        string[] Arrive, string[] Leave, Talk[] Talks, string[] Thanks, string[] Wow, string[] Phrases,
        string[] Declines, string[] Advertises, string[] Nags, string[] Sorry, string[] Relieved, string[] Joins, string[] Helps, string[] Backgrounds, string[] Music, string[] Flies)
    {
        (string Subject, Sign[] Signs)[] Signs => field ??= [.. Heard.Select(subject => (subject.Key, subject.Value.Select(Sign.Read).ToArray()))];

        /// <param name="words">As <see cref="Plain"/> writes them.</param>
        internal string? SubjectOf(string words) => Array.Find(Signs, subject => Array.Exists(subject.Signs, sign => sign.Fits(words))).Subject;

        internal bool Means(string subject, string words) => Array.Exists(Signs, known => known.Subject == subject && Array.Exists(known.Signs, sign => sign.Fits(words)));
    }

    /// <summary>Words by which a line is known. What begins with "=" has to be all that it says.</summary>
    readonly record struct Sign(string Words, bool IsWholeLine)
    {
        public static Sign Read(string text) => new(Plain(text.TrimStart('=')), text.StartsWith('='));

        public bool Fits(string words) => IsWholeLine ? words.Trim() == Words.Trim() : words.Contains(Words, StringComparison.Ordinal);
    }

    /// <summary>A small conversation. Each line begins with the number of its speaker.</summary>
    /// <param name="For">Where or when it fits: any, games, music, football, evening, morning.</param>
    /// <param name="Asks">The last line asks a person something. Whatever he answers, one of <paramref name="Then"/> follows.</param>
    public sealed record Talk(string For, string[] Lines, bool Asks = false, string[][]? Then = null)
    {
        public const string Any = "any", Games = "games", Music = "music", Evening = "evening", Morning = "morning";

        public int Speakers { get; } = Lines.Concat((Then ?? []).SelectMany(lines => lines)).Max(line => SpeakerOf(line)) + 1;

        public static int SpeakerOf(string line) => line[0] - '0';

        public static string TextOf(string line) => line[2..];
    }

    /// <param name="number">1 to 4, as players choose it. Null when nothing is known to say.</param>
    public Language? In(int number) => languages.Value.GetValueOrDefault(Languages.CodeOf(number));

    /// <summary>In the language in which it was written, as far as that can be seen; otherwise in the writer's own. Who is in danger is understood in each.</summary>
    /// <param name="number">The language of the writer.</param>
    public Meaning Understand(string line, int number)
    {
        var words = Plain(line);
        int[] order = [number, .. Enumerable.Range(1, Languages.Codes.Length).Where(other => other != number)];
        if (Array.Find(order, language => In(language)?.Means(Meaning.Danger, words) == true) is > 0 and var alarmed)
            return new(Meaning.Danger, alarmed);
        foreach (var language in order)
            if (In(language)?.SubjectOf(words) is { } subject)
                return new(subject, language);
        return new(IsQuestion(line) ? Meaning.Question : Meaning.Other, number);
    }

    public static bool IsQuestion(string line) => line.AsSpan().ContainsAny('?', '؟');

    /// <summary>People write the words of a name, not its pictures.</summary>
    public static bool Calls(string line, string name) => Plain(name).Trim() is { Length: > 0 } words && Plain(line).Contains($" {words} ", StringComparison.Ordinal);

    public string[] AnswersTo(Meaning meaning) => In(meaning.Language)?.Answers.GetValueOrDefault(meaning.Subject) ?? [];

    /// <summary>Those that are read at a glance. Only whoever is in danger gets longer ones, which lead to help.</summary>
    /// <param name="isSerious">He has told something heavy, and those for a table would be too merry.</param>
    public string[] AnswersAtTable(Meaning meaning, bool isSerious)
    {
        var own = In(meaning.Language)?.AtTable.GetValueOrDefault(meaning.Subject) ?? [];
        string[] brief = [.. AnswersTo(meaning).Where(static line => line.Length <= LettersAtTable)];
        return own.Length > 0 && (!isSerious || meaning.IsGrave || brief.Length == 0) ? own : brief;
    }

    /// <summary>Whole words between spaces, without accents and the like, which many leave out.</summary>
    static string Plain(string text)
    {
        var plain = new StringBuilder(" ", text.Length + 2);
        foreach (var letter in text.Normalize(NormalizationForm.FormD))
            if (char.GetUnicodeCategory(letter) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.ModifierLetter))
                plain.Append(char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : ' ');
        return plain.Append(' ').ToString();
    }
}
