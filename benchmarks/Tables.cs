using ChessGame;

namespace Vorna.Benchmarks;

/// <summary>A table at which a lot is going on.</summary>
static class Tables
{
    const int Lines = 20, Throws = 3, Tomato = 40001;

    /// <summary>Frames from one throw to the next, so that there are never more than three.</summary>
    const int Pause = 200;

    /// <summary>Everybody writes, and things fly from head to head.</summary>
    [Moving("the board with twenty flying lines and three gifts", HasNews = true)]
    static void Busy(Stage stage)
    {
        stage.EnterGame("table").Goal = "home";
        var layer = Stage.Root.GetComponentInChildren<BulletChat>(true)!;
        layer.Node.SetActive(true);
        var (frame, mine) = (0, PlayerData.Inst.id);
        stage.EachFrame = () =>
        {
            var others = LDGameManager.Inst.AvailableToSendGamePlayers.Select(static player => player.Idx).ToArray();
            if (layer.Flying < Lines)
                layer.AddMessage(new GameRoomPlayerChatToAllRequestAndResponse { Idx = mine, Msg = frame % 3 == 0 ? "icon_emoji_laugh" : $"Go Rui, {frame} more steps!" });
            if (frame++ % Pause == 0 && others.Length > 0)
                for (var i = 0; i < Throws; i++)
                    EventManager.Invoke(EventEnum.LudoSendGift, Tomato + i, i % 2 == 0 ? mine : others[0], i % 2 == 0 ? others[..1] : [mine]);
        };
    }
}
