using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat of the window in which two teams find each other.</summary>
public sealed class TeamMatchingHead : MatchingSeat
{
    /// <summary>The seat belongs to the player's own team; its colour says so.</summary>
    [Bind] readonly bool isMyTeam;

    [Bind("taken")] readonly Image side = null!;

    int playerId;

    protected override void OnCreated()
    {
        base.OnCreated();
        side.Fill = isMyTeam ? "tag-saffron" : "tag-lagoon";
    }

    /// <param name="playerInfo">Null while nobody has been found.</param>
    /// <param name="show">Whether stars greet him.</param>
    public void SetOtherInfo(TeamPlayerShowInfo? playerInfo, bool show)
    {
        var isNew = playerInfo != null && playerInfo.Idx != playerId;
        playerId = playerInfo?.Idx ?? 0;
        if (playerInfo == null)
        {
            ShowFree();
            return;
        }
        ShowTaken(playerInfo);
        if (isNew)
            Welcome(show);
    }
}
