using ChessGame;
using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer.Ludo;

/// <summary>
/// Those of the house who sit at a table answer what people write there, one of them and after the time that typing takes. Seldom one says by himself what people are offered
/// after a capture or an arrival.
/// </summary>
sealed class TableTalk(Phrases phrases, SaidLines said, Tact tact, Accounts accounts, Blocks blocks, ServerOptions options, ServerClock clock)
{
    const int MostRemarks = 2;

    /// <summary>So long they say no more, unless somebody is asked.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    readonly Dictionary<long, Talk> talks = [];

    sealed class Talk
    {
        /// <summary>When the last line was said, or will have been typed.</summary>
        public TimeSpan Last { get; set; }

        /// <summary>Whom that line answers: what he asks meanwhile is answered in its place. 0 when nothing may take its place.</summary>
        public int To { get; set; }

        public bool HasAnswered { get; set; }

        public int Remarks { get; set; }
    }

    static bool Chance(double share) => Random.Shared.NextDouble() < share;

    [Hears]
    void Answer(SpokeAtTable line)
    {
        var person = line.Player;
        var meaning = tact.Take(person, Understand(line.Text, accounts.LanguageOf(person)));
        var hearers = line.Heard.Where(hearer => !blocks.Has(person, hearer.Id)).ToArray();
        var called = Array.Find(hearers, hearer => Phrases.Calls(line.Text, hearer.Name));
        var isSerious = tact.IsNeeded(person);
        var isAsked = isSerious || called != null || Phrases.IsQuestion(line.Text);
        var lines = phrases.AnswersAtTable(meaning, isSerious);
        if (hearers.Length == 0 || lines.Length == 0 || !isSerious && called == null && IsForFriend(line) || !meaning.IsGrave && !IsTimeToAnswer(talks.GetValueOrDefault(line.Table.RoomId), person, meaning, isAsked))
            return;
        Say(line.Table, (called ?? Any(hearers)).Id, said.Next(lines), line.IsForPartner, meaning.IsGrave);
        var talk = talks[line.Table.RoomId];
        (talk.HasAnswered, talk.To) = (true, meaning.IsGrave ? 0 : person);
    }

    /// <summary>He calls another person by name.</summary>
    static bool IsForFriend(SpokeAtTable line) =>
        line.Table.Request.Players.Any(player => !player.IsComputer && player.Id != line.Player && Phrases.Calls(line.Text, player.Name));

    /// <summary>Everybody reads the ready phrases in his own language, so they don't tell which one he speaks.</summary>
    Meaning Understand(string text, int language) =>
        ReadyPhrases.All.Contains(text) ? phrases.Understand(text, 1) with { Language = language } : phrases.Understand(text, language);

    /// <summary>Several lines in a row get one answer, which is about what he asked last. The first line that is understood gets one, and those that ask; the others now and then.</summary>
    bool IsTimeToAnswer(Talk? talk, int person, Meaning meaning, bool isAsked)
    {
        if (talk?.Last > clock.Elapsed)
            return isAsked && talk.To == person;
        var (isKnown, isPause) = (meaning.Subject != Meaning.Other, talk?.Last + Pause > clock.Elapsed);
        return isAsked || isKnown && talk is not { HasAnswered: true } || !isPause && Chance(isKnown ? 0.7 : 0.2);
    }

    /// <param name="isGrave">It is said whatever comes meanwhile; anything else is forgotten for a newer line.</param>
    void Say(LudoTable table, int speaker, string text, bool isForPartner = false, bool isGrave = false)
    {
        var typing = Seconds(2, 3.5) + TimeSpan.FromSeconds(text.Length * 0.04);
        var talk = talks.TryGetValue(table.RoomId, out var known) ? known : talks[table.RoomId] = new Talk();
        var end = talk.Last = clock.Elapsed + typing;
        talk.To = 0;
        clock.After(typing, () =>
        {
            if (isGrave || talk.Last == end)
                table.Say(speaker, text, 0, isForPartner);
        });
    }

    [Hears]
    void Remark(MadeGreatMove move)
    {
        var (table, talk) = (move.Table, talks.GetValueOrDefault(move.Table.RoomId));
        var isTime = talk == null || talk.Remarks < MostRemarks && clock.Elapsed >= talk.Last + Pause;
        if (options.QuietHouse || !isTime || !table.People.Any(table.IsSeated) || table.People.Any(tact.IsNeeded) || !Chance(0.15))
            return;
        var speakers = table.Request.Players.Where(player => player.IsComputer && (move.Captured == null || player.Id == move.Player || player.Id == move.Captured)).ToArray();
        if (speakers.Length == 0)
            return;
        var speaker = Any(speakers).Id;
        Say(table, speaker, Any(QuickPhrases.For(move.Captured == null ? RoundActionType.RoundToEnd : RoundActionType.RoundEat, speaker == move.Player)));
        talks[table.RoomId].Remarks++;
    }

    [Hears]
    void Forget(TableCleared cleared) => talks.Remove(cleared.Table);
}

/// <summary>A person has said something at his table, or where he looks on.</summary>
/// <param name="Heard">Those of the house who have a seat there and to whom he has said it.</param>
public sealed record SpokeAtTable(LudoTable Table, int Player, string Text, IReadOnlyList<TablePlayer> Heard, bool IsForPartner);

/// <summary>Somebody has sent a piece home, or brought one to the middle.</summary>
/// <param name="Captured">Whose piece it was; null for an arrival.</param>
public sealed record MadeGreatMove(LudoTable Table, int Player, int? Captured = null);
