using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>Keeps how far each player has been led through the tutorials, on whatever device he plays.</summary>
[Service]
sealed class Tutorials(Database database)
{
    /// <summary>More than there will ever be.</summary>
    const int Most = 200;

    [SchemaStep(30, "tutorials that players have seen")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE tutorials (player INTEGER NOT NULL, tutorial INTEGER NOT NULL, step INTEGER NOT NULL, PRIMARY KEY (player, tutorial)) WITHOUT ROWID
        """);

    public AccountCompletedGuideRecordResponse Of(int player)
    {
        var message = new AccountCompletedGuideRecordResponse();
        message.tutorialRecords.AddRange(database.Read($"SELECT tutorial, step FROM tutorials WHERE player = {player}", static row => new TutorialRecord { tutorialType = row.GetInt32(0), recordStepId = row.GetInt32(1) }));
        return message;
    }

    [HallMessage(MessageTypeV2.AccountCompleteGuideCmd)]
    void Remember(Connection from, AccountCompleteGuideRequest request)
    {
        if (Of(from.PlayerId).tutorialRecords.Count < Most)
            database.Execute($"INSERT INTO tutorials VALUES ({from.PlayerId}, {request.tutorialType}, {request.recordStepId}) ON CONFLICT DO UPDATE SET step = excluded.step");
    }

    [HallMessage(MessageTypeV2.AccountCompletedGuideRecordCmd)]
    void Tell(Connection from, AccountCompletedGuideRecordRequest request) => from.Send(Of(from.PlayerId));
}
