namespace Vorna.LocalServer;

/// <summary>What the server's own players have in mind in a room where somebody sees them. They say one line after the other.</summary>
sealed class RoomLife(Room room, GuestTalk talk, SaidLines said, ServerClock clock)
{
    const int MostAnswers = 3;

    /// <summary>The first talks follow soon, so that whoever comes in finds company; later a room also has its quiet moments.</summary>
    const int LivelyTalks = 4;

    /// <summary>Whoever looks in comes into the middle of a talk, so its first lines stand there at once.</summary>
    const int LinesAtOnce = 3;

    static readonly TimeSpan AtOnce = TimeSpan.FromSeconds(0.25), Beginning = TimeSpan.FromSeconds(3);

    /// <summary>So long an answer to a question of theirs is waited for, and so long they leave a person alone with the next one.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(90), BetweenQuestions = TimeSpan.FromMinutes(4);

    readonly Queue<Line> answers = [], script = [];
    readonly Dictionary<int, RoomGuest> interpreters = [];
    Question? question;
    int talks, lines;
    readonly TimeSpan began = clock.Elapsed;
    TimeSpan free = clock.Elapsed, talkFrom = clock.Elapsed, askFrom = clock.Elapsed + TimeSpan.FromMinutes(1);

    /// <param name="To">Whom the line mentions.</param>
    /// <param name="IsAwaited">A person waits for it, so somebody else says it when the speaker has gone.</param>
    sealed record Line(RoomGuest Speaker, string Text, RoomGuest? To = null, bool IsAwaited = false);

    /// <summary>They have asked a person something, or are about to.</summary>
    sealed record Question(RoomGuest To, Phrases.Talk Talk, RoomGuest[] Speakers)
    {
        public TimeSpan Until { get; set; } = TimeSpan.MaxValue;
    }

    public Room Room => room;

    /// <summary>What a person has said before anybody was there to hear it.</summary>
    public SpokeInRoom? Unheard { get; set; }

    /// <summary>When somebody does something besides talking.</summary>
    public TimeSpan NextDeed { get; set; } = clock.Elapsed + GuestTalk.Seconds(6, 12);

    public IReadOnlyList<RoomGuest> Regulars => [.. room.Guests.Where(guest => guest.Person.IsComputer)];

    /// <summary>When it is worth looking again whether somebody speaks.</summary>
    public TimeSpan Step => IsBeginning ? AtOnce : TimeSpan.FromSeconds(1);

    bool IsBeginning => lines < LinesAtOnce && clock.Elapsed < began + Beginning;

    /// <summary>Also while the last line is still being read: nobody greets somebody and goes.</summary>
    public bool IsTalking => answers.Count + script.Count > 0 || clock.Elapsed < free;

    public bool IsTimeToTalk => !IsTalking && clock.Elapsed >= talkFrom;

    /// <summary>One of them who has a character for talk, mostly; null when there is nobody.</summary>
    public RoomGuest? Speaker(RoomGuest? except = null)
    {
        var present = talk.SpeakersIn(room).Where(guest => guest != except).SelectMany(guest => Enumerable.Repeat(guest, Habits.Of(guest.Person.Id) == Habit.Talks ? 3 : 1)).ToArray();
        return present.Length == 0 ? null : GuestTalk.Any(present);
    }

    /// <summary>Who speaks with a person in a language that isn't the room's: always the same one, as long as he is there.</summary>
    public RoomGuest? InterpreterFor(RoomGuest person)
    {
        if (interpreters.GetValueOrDefault(person.Person.Id) is { } known && talk.SpeakersIn(room).Contains(known))
            return known;
        if (Speaker() is not { } speaker)
            return null;
        return interpreters[person.Person.Id] = speaker;
    }

    /// <summary>Somebody says it soon, before anything else. When many things happen at once, some are passed over.</summary>
    public void Answer(RoomGuest? speaker, string[] lines, RoomGuest about, bool mentions = false, bool isAwaited = false)
    {
        if (speaker != null && lines.Length > 0 && answers.Count < MostAnswers)
            answers.Enqueue(new Line(speaker, string.Format(null, said.Next(lines), about.Person.Name), mentions ? about : null, isAwaited));
    }

    /// <summary>Nothing else matters any more.</summary>
    public void BreakOff()
    {
        StopTalk();
        answers.Clear();
    }

    /// <summary>Somebody wants to know something, so what they were talking about can wait.</summary>
    public void StopTalk()
    {
        script.Clear();
        question = null;
        talkFrom = clock.Elapsed + GuestTalk.Seconds(15, 30);
    }

    /// <summary>Several people talk about something.</summary>
    /// <param name="listener">A person who understands them, and can be asked.</param>
    public void BeginTalk(Phrases.Talk[] choice, RoomGuest? listener)
    {
        var speakers = talk.SpeakersIn(room);
        var canAsk = listener != null && clock.Elapsed >= askFrom;
        choice = [.. choice.Where(each => each.Speakers <= speakers.Length && (canAsk || !each.Asks))];
        if (choice.Length == 0)
            return;
        Random.Shared.Shuffle(speakers);
        var next = said.Next(choice, static each => each.Lines[0]);
        question = next.Asks ? new Question(listener!, next, speakers) : null;
        Say(next.Lines, speakers, listener);
        talkFrom = clock.Elapsed + (++talks <= LivelyTalks ? GuestTalk.Seconds(35, 55) : GuestTalk.Seconds(90, 125));
    }

    void Say(string[] lines, RoomGuest[] speakers, RoomGuest? listener)
    {
        foreach (var line in lines)
            script.Enqueue(new Line(speakers[Phrases.Talk.SpeakerOf(line)], string.Format(null, Phrases.Talk.TextOf(line), listener?.Person.Name)));
    }

    /// <summary>A person has answered what they wanted to know from him, and they take it up.</summary>
    public bool TakeUp(RoomGuest person)
    {
        if (question is not { Talk.Then: { Length: > 0 } replies } asked || asked.To != person || script.Count > 0 || clock.Elapsed > asked.Until)
            return false;
        question = null;
        Say(said.Next(replies, static lines => lines[0]), asked.Speakers, person);
        free = clock.Elapsed + GuestTalk.Seconds(1.5, 2.5);
        return true;
    }

    /// <summary>False when nobody has anything to say, or the last line is still being read.</summary>
    public bool SayNext()
    {
        if (clock.Elapsed < free)
            return false;
        while (answers.TryDequeue(out var answer))
            if (Say(answer) || answer.IsAwaited && Speaker() is { } other && Say(answer with { Speaker = other }))
                return true;
        if (!script.TryDequeue(out var line))
            return false;
        if (!Say(line))
        {
            // He has gone, and the others can't answer for him.
            script.Clear();
            question = null;
            return false;
        }
        if (script.Count == 0 && question != null)
        {
            question.Until = clock.Elapsed + Patience;
            (askFrom, talkFrom) = (clock.Elapsed + BetweenQuestions, clock.Elapsed + GuestTalk.Seconds(45, 70));
        }
        return true;
    }

    bool Say(Line line)
    {
        if (!room.Guests.Contains(line.Speaker) || !talk.MaySpeak(line.Speaker))
            return false;
        line.Speaker.Say(line.Text, line.To == null ? [] : [line.To]);
        lines++;
        free = clock.Elapsed + (IsBeginning ? AtOnce : TimeSpan.FromSeconds(1.8 + Math.Min(line.Text.Length, 100) * 0.04 + Random.Shared.NextDouble()));
        return true;
    }
}

/// <summary>What somebody is like in a room.</summary>
enum Habit
{
    Talks,
    Listens,

    /// <summary>Changes his seat, and soon the room.</summary>
    Wanders,
}

static class Habits
{
    public static Habit Of(int person) => (Habit)(person % 3);
}
