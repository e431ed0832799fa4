using System.Globalization;
using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Answers travellers who aim at others, or want to know who has aimed at them.</summary>
sealed class RaidCommands(Raids raids, RaidBook book, Rivals rivals, Travellers travellers, GatewayPlayers gateway)
{
    /// <summary>More than a screen can show.</summary>
    const int MostFriends = 100;

    bool IsHere(Connection from) => gateway.Has(from.PlayerId, GatewayGame.Travel);

    [GatewayMessage(MessageTypeV2.UseBomb)]
    public void Throw(Connection from, UseBombRequest request) =>
        from.Send(IsHere(from) ? raids.Throw(from.PlayerId, request.attackedIdx, request.bombType) : new() { Result = OperateResult.Failed, Code = ErrorCode.TravelFunNeedLogin });

    [GatewayMessage(MessageTypeV2.UseMascot)]
    public void Steal(Connection from, UseMascotRequest request) =>
        from.Send(IsHere(from) ? raids.Steal(from.PlayerId, request.attackedIdx) : new() { Result = OperateResult.Failed, Code = ErrorCode.TravelFunNeedLogin });

    [GatewayMessage(MessageTypeV2.CancelMascotOrBombCmd)]
    public void GiveUp(Connection from, CancelMascotOrBombRequest request)
    {
        var energy = raids.GiveUp(from.PlayerId);
        from.Send(new CancelMascotOrBombResponse { Result = OperateResult.Success, Code = ErrorCode.NoneErroe, powerInfo = travellers.Power(from.PlayerId), Power = energy });
    }

    /// <summary>The window was closed in the middle of a raid.</summary>
    [Hears]
    void GiveUp(ComesToTheRoad now) => raids.GiveUp(now.Player);

    [GatewayMessage(MessageTypeV2.RevengeListCmd)]
    public void TellGrudges(Connection from, RevengeListRequest request)
    {
        from.Send(new RevengeListResponse
        {
            Idx = from.PlayerId,
            travelSimpleAccountInfoes = [.. Describe(from.PlayerId, book.GrudgesOf(from.PlayerId).Select(rivals.Find).OfType<Rival>())],
        });
    }

    [GatewayMessage(MessageTypeV2.AttackFriendListCmd)]
    public void TellFriends(Connection from, AttackFriendListRequest request)
    {
        from.Send(new AttackFriendListResponse { Idx = from.PlayerId, travelSimpleAccountInfoes = [.. Describe(from.PlayerId, rivals.FriendsOf(from.PlayerId)).Take(MostFriends)] });
    }

    /// <summary>Newcomers stand there too, pale: a tap says why they are left in peace.</summary>
    IEnumerable<TravelSimpleAccountInfo> Describe(int player, IEnumerable<Rival> others) =>
        others.Where(other => rivals.CanMeet(player, other) && !rivals.HasHadEnough(other.Id)).Select(rivals.Describe).OfType<TravelSimpleAccountInfo>();

    /// <summary>The oldest first, as the client puts one before the other.</summary>
    [GatewayMessage(MessageTypeV2.BombAndMascotListCmd)]
    public void TellRaids(Connection from, BombAndMascotListRequest request)
    {
        var answer = new BombAndMascotListResponse { Result = OperateResult.Success, Idx = from.PlayerId };
        foreach (var raid in book.On(from.PlayerId).Reverse())
        {
            answer.bombAndMascotInfoes.Add(new BombAndMascotInfo
            {
                msgId = raid.Id.ToString(CultureInfo.InvariantCulture),
                attackInfo = rivals.InfoOf(raid.Raider),
                attackType = raid.Kind,
                timeStamp = raid.Time,
                itemInfoes = [Raids.Loss(raid.Crystals, 0)],
            });
        }
        from.Send(answer);
    }
}
