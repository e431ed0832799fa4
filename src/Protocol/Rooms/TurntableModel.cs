using Vorna;

namespace Xclient;

public partial class TurntableModel
{
    /// <summary>The state by the clock, and the server second at which it ends.</summary>
    public static (TurntableState State, long EndsAt) CheckTurntableState(TurntableModel? table)
    {
        var now = MessageHost.ServerSeconds;
        if (table == null || now > table.endAt)
            return (TurntableState.NotExists, 0);
        return now <= table.signUpEndAt ? (TurntableState.Signup, table.signUpEndAt) : (TurntableState.Start, table.endAt);
    }

    /// <summary>Repeats a short list of players so that the wheel is full.</summary>
    public static void ExpandUsers(TurntableModel table)
    {
        var users = table.signUpUsers.ToArray();
        table.signUpNum = users.Length;
        if (users.Length is < 2 or > 5)
            return;
        for (var round = users.Length == 2 ? 3 : 2; round > 1; round--)
            table.signUpUsers.AddRange(users);
    }
}
