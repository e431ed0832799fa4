using System.Collections.Frozen;

namespace Vorna.LocalServer;

/// <summary>Whoever has told something heavy is not met with jokes for a while, in a room or privately, and nobody begins to chat beside him.</summary>
[Service]
sealed class Tact(ServerClock clock)
{
    static readonly TimeSpan AfterSadness = TimeSpan.FromMinutes(4), AfterDanger = TimeSpan.FromMinutes(15);

    /// <summary>Their answers are right at any time. Instead of the others one listens.</summary>
    static readonly FrozenSet<string> calm =
        [Meaning.Danger, Meaning.Sad, Meaning.Other, "bot", "private", "thanks", "gifts", "chests", "coins", "rooms", "seats", "rules", "help"];

    readonly Dictionary<int, TimeSpan> until = [];

    /// <summary>How a person's line is to be taken now.</summary>
    public Meaning Take(int person, Meaning meaning)
    {
        if (meaning.IsGrave)
        {
            var end = clock.Elapsed + (meaning.Subject == Meaning.Danger ? AfterDanger : AfterSadness);
            until[person] = until.GetValueOrDefault(person) is var before && before > end ? before : end;
        }
        return IsNeeded(person) && !calm.Contains(meaning.Subject) ? meaning with { Subject = Meaning.Other } : meaning;
    }

    public bool IsNeeded(int person)
    {
        if (until.GetValueOrDefault(person) > clock.Elapsed)
            return true;
        until.Remove(person);
        return false;
    }

    public bool IsNeededIn(Room room) => until.Count > 0 && room.Guests.Any(guest => IsNeeded(guest.Person.Id));
}
