using Common;
using GameHallV2;
using Web;

namespace Vorna.LocalServer;

/// <summary>
/// Decides whom the game asks how he likes it: somebody who knows it well, at most once a month, and never again when he has answered. What he would like
/// to be better stands in the log, for those who run the server.
/// </summary>
[Service]
sealed class Ratings(Database database, Accounts accounts, HallPlans plans, OnlinePlayers online, PlayerLog log, ServerClock clock)
{
    const int LeastWins = 5, Answered = 1;
    static readonly TimeSpan knowsGame = TimeSpan.FromDays(3), pause = TimeSpan.FromDays(30);

    [SchemaStep(32, "who has rated the game")]
    static void Create(Database database) => database.Execute($"CREATE TABLE ratings (player INTEGER PRIMARY KEY, asked INTEGER NOT NULL, has_answered INTEGER NOT NULL)");

    public bool HasAnswered(int player) => database.Number($"SELECT count(*) FROM ratings WHERE player = {player} AND has_answered") > 0;

    [Hears]
    void TellComplaints(CameOnline came)
    {
        online.Send(came.Player, new GoogleCommentTagConfigResponse
        {
            googleCommentTagConfigs = [.. plans.Current.Complaints.Select(static (texts, place) => new GoogleCommentTagConfig
            {
                commentTag = place + 1,
                commentTagMultiLanguages = [.. texts.Select(static (text, language) => new MultiLanguageConfig { languageId = (LanguageIdPelmar)(language + 1), Content = text })],
            })],
        });
    }

    [HallMessage(MessageTypeV2.CanGoogleComment)]
    void TellWhetherToAsk(Connection from, CanGoogleCommentRequest request) =>
        from.Send(new CanGoogleCommentResponse { Result = Asks(from.PlayerId) ? OperateResult.Success : OperateResult.Failed });

    [RoomApi(RoomApiProtocal.comment_popup)]
    public RespCommentPopup TellWhetherToAskInRoom(int player, ReqCommentPopup request) => new() { Pop = Asks(player) };

    /// <summary>Whoever is asked now has a month's peace.</summary>
    public bool Asks(int player)
    {
        if (accounts.Find(player) is not { Wins: >= LeastWins } known || clock.Now - known.Registered < knowsGame)
            return false;
        return database.Execute($"""
            INSERT INTO ratings VALUES ({player}, {clock.Seconds}, 0)
            ON CONFLICT DO UPDATE SET asked = excluded.asked WHERE NOT has_answered AND asked <= {clock.Seconds - (long)pause.TotalSeconds}
            """) > 0;
    }

    /// <summary>Who has declined is asked another time.</summary>
    [HallMessage(MessageTypeV2.GoogleCommentPlayerInfoSet)]
    void Remember(Connection from, GoogleCommentPlayerInfoSetRequest request)
    {
        if (request.googleCommentState == Answered)
            RememberAnswer(from.PlayerId);
        from.Send(new GoogleCommentPlayerInfoResponse());
    }

    [HallMessage(MessageTypeV2.GoogleComment)]
    void TakeWords(Connection from, GoogleCommentRequest request)
    {
        var complaints = plans.Current.Complaints;
        string[] chosen = [.. (request.commentTags ?? []).Distinct().Where(tag => tag > 0 && tag <= complaints.Count).Select(tag => complaints[tag - 1][0])];
        if (chosen.Length == 0)
        {
            from.Send(new GoogleCommentResponse { Result = OperateResult.Failed, Code = Common.ErrorCode.ParamError });
            return;
        }
        if (!HasAnswered(from.PlayerId))
        {
            log.Write(from.PlayerId, $"would like to be better: {string.Join(", ", chosen)}");
            if (request.commentText.Trim() is { Length: > 0 } words)
                log.Write(from.PlayerId, $"says about it: {words}");
            RememberAnswer(from.PlayerId);
        }
        from.Send(new GoogleCommentResponse());
    }

    void RememberAnswer(int player) =>
        database.Execute($"INSERT INTO ratings VALUES ({player}, {clock.Seconds}, 1) ON CONFLICT DO UPDATE SET has_answered = 1");
}
