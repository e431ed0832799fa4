using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>After his first games a newcomer is led on, once: every second one to the ranking of the super stars while they run, all others to the tasks of the day.</summary>
sealed class FirstWeek(Accounts accounts, Claims claims, OnlinePlayers online, SuperStars stars, ServerClock clock, ServerOptions options)
{
    const int FirstGames = 3;

    const string Led = "led on after the first games";

    /// <summary>The hall has to be there before it can lead anywhere.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromSeconds(4), week = TimeSpan.FromDays(7);

    NoviceGuideConcatenationGroupResponse GroupOf(int player) => new()
    {
        Group = player % 2 == 0 || !stars.IsRunning ? NoviceGuideConcatenationGroup.NoviceGuideConcatenationGroupTask : NoviceGuideConcatenationGroup.NoviceGuideConcatenationGroupSupernova,
    };

    [Hears]
    void Greet(LoggedIn came)
    {
        if (!options.KnowsTheWay && WhyNot(came.Player) is Common.ErrorCode.NoneErroe or Common.ErrorCode.NoviceGuideConcatenationGameNumInsufficient)
            clock.After(arrival, () => online.Send(came.Player, GroupOf(came.Player)));
    }

    [HallMessage(MessageTypeV2.CanNoviceGuideConcatenationCmd)]
    void Lead(Connection from, CanNoviceGuideConcatenationRequest request)
    {
        var reason = WhyNot(from.PlayerId);
        var isTime = reason == Common.ErrorCode.NoneErroe;
        if (isTime)
            claims.Add(from.PlayerId, Led);
        // The super stars can have begun or ended since he came, and clients are led only where they have been told of.
        var group = GroupOf(from.PlayerId);
        from.Send(group);
        from.Send(new CanNoviceGuideConcatenationResponse
        {
            Result = isTime ? Common.OperateResult.Success : Common.OperateResult.Failed,
            Code = reason,
            Group = group.Group,
        });
    }

    Common.ErrorCode WhyNot(int id) => accounts.Find(id) is not { } player || clock.Now - player.Registered > week ? Common.ErrorCode.NoviceGuideConcatenationTimeError
        : claims.CountOf(id, Led) > 0 ? Common.ErrorCode.NoviceGuideConcatenationIsPopuped
        : player.Games < FirstGames ? Common.ErrorCode.NoviceGuideConcatenationGameNumInsufficient
        : Common.ErrorCode.NoneErroe;
}
