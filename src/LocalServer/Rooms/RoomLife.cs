namespace Vorna.LocalServer;

/// <summary>What the server's own players have in mind in a room where somebody sees them. They say one line after the other.</summary>
/// <param name="maySpeak">Whoever runs the room decides who may write there.</param>
sealed class RoomLife(Room room, Func<RoomGuest, bool> maySpeak)
{
    const int MostAnswers = 3;
    const int Remembered = 40;

    readonly Queue<Line> answers = [];
    readonly Queue<Line> talk = [];
    readonly Queue<string> said = [];

    /// <param name="To">Whom the line mentions.</param>
    sealed record Line(RoomGuest Speaker, string Text, RoomGuest? To);

    public Room Room => room;

    /// <summary>That of the person who has come or spoken last.</summary>
    public int Language { get; set; }

    public IReadOnlyList<RoomGuest> Regulars => [.. room.Guests.Where(guest => guest.Person.IsComputer)];

    IEnumerable<RoomGuest> Speakers => Regulars.Where(maySpeak);

    /// <summary>One of them who has a character for talk, mostly; null when there is nobody.</summary>
    public RoomGuest? Speaker(RoomGuest? except = null)
    {
        var present = Speakers.Where(guest => guest != except).SelectMany(guest => Enumerable.Repeat(guest, Habits.Of(guest.Person.Id) == Habit.Talks ? 3 : 1)).ToArray();
        return present.Length == 0 ? null : Random.Shared.GetItems(present, 1)[0];
    }

    /// <summary>Somebody says it soon, before anything else. When many things happen at once, some are passed over.</summary>
    public void Answer(RoomGuest? speaker, string[] lines, RoomGuest about, bool mentions = false)
    {
        if (speaker == null || lines.Length == 0 || answers.Count >= MostAnswers)
            return;
        var text = string.Format(null, Choose(lines), about.Person.Name);
        answers.Enqueue(new Line(speaker, text, mentions ? about : null));
    }

    /// <summary>Several people talk about something.</summary>
    public void Begin(string[][] talks)
    {
        var speakers = Speakers.ToArray();
        if (speakers.Length < 2 || talk.Count > 0)
            return;
        Random.Shared.Shuffle(speakers);
        var opening = Choose([.. talks.Select(lines => lines[0])]);
        foreach (var (place, line) in talks.First(lines => lines[0] == opening).Index())
            talk.Enqueue(new Line(speakers[place % speakers.Length], line, null));
    }

    /// <summary>False when nobody has anything to say.</summary>
    public bool SayNext()
    {
        while (answers.TryDequeue(out var line) || talk.TryDequeue(out line))
            if (room.Guests.Contains(line.Speaker) && maySpeak(line.Speaker))
            {
                line.Speaker.Say(line.Text, line.To == null ? [] : [line.To]);
                return true;
            }
        return false;
    }

    /// <summary>One that was not said here lately, as long as there is one.</summary>
    public string Choose(string[] lines)
    {
        var fresh = lines.Where(line => !said.Contains(line)).ToArray();
        var line = Random.Shared.GetItems(fresh.Length > 0 ? fresh : lines, 1)[0];
        said.Enqueue(line);
        if (said.Count > Remembered)
            said.Dequeue();
        return line;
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
