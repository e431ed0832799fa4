using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>Keeps how far each player has been led through the tutorials, on whatever device he plays.</summary>
[Service]
sealed class Tutorials(Database database, ServerOptions options)
{
    /// <summary>All that there are; those of the journey have the number of its version above their own.</summary>
    static readonly int[] all = [.. Enumerable.Range(1, 199), .. ((int[])[20001, 20101, 20201, 20301, 20401, 20501, 20601, 20701]).Select(static id => id + (1 << 24))];

    /// <summary>More than there will ever be.</summary>
    const int Most = 200;

    [SchemaStep(30, "tutorials that players have seen")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE tutorials (player INTEGER NOT NULL, tutorial INTEGER NOT NULL, step INTEGER NOT NULL, PRIMARY KEY (player, tutorial)) WITHOUT ROWID
        """);

    public AccountCompletedGuideRecordResponse Of(int player) => new()
    {
        tutorialRecords =
        [
            .. database.Read($"SELECT tutorial, step FROM tutorials WHERE player = {player}", static row => new TutorialRecord { tutorialType = row.GetInt32(0), recordStepId = row.GetInt32(1) }),
            .. options.KnowsTheWay ? all.Select(static id => new TutorialRecord { tutorialType = id, recordStepId = id }) : [],
        ],
    };

    [HallMessage(MessageTypeV2.AccountCompleteGuideCmd)]
    void Remember(Connection from, AccountCompleteGuideRequest request)
    {
        if (database.Read($"SELECT tutorial FROM tutorials WHERE player = {from.PlayerId}", static row => row.GetInt32(0)).Count < Most)
            database.Execute($"INSERT INTO tutorials VALUES ({from.PlayerId}, {request.tutorialType}, {request.recordStepId}) ON CONFLICT DO UPDATE SET step = excluded.step");
    }

    [HallMessage(MessageTypeV2.AccountCompletedGuideRecordCmd)]
    void Tell(Connection from, AccountCompletedGuideRecordRequest request) => from.Send(Of(from.PlayerId));
}
