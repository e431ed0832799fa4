using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The bingo of the room in which the player is. The server decides everything; what is asked here comes back to <see cref="RoomBingoHandler"/>.</summary>
public sealed class RoomBingoLogic : SingletonLogic<RoomBingoLogic, RoomBingoData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void RequestGameView() => Send(Pck.ROOMBINGOView, new BingoGameViewReq());

    public void SetSetting()
    {
        LogicData.setting.Save();
        Send(Pck.ROOMBINGOConfig, LogicData.setting.GetReq());
    }

    public void GameReturn() => Send(Pck.ROOMBINGOReturn, new BingoGameConfigReturnReq { bingoId = LogicData.bingoId });

    /// <param name="bingoId">The game that is shown, unless another one is meant.</param>
    public void SignUp(string? bingoId = null) => Send(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = bingoId ?? LogicData.bingoId });

    public void FillCard(BingoGameCard card) => Send(Pck.ROOMBINGOFillCard, new BingoGameFillCardReq { bingoId = LogicData.bingoId, Card = card });

    public void RandomCard(int sn) => Send(Pck.ROOMBINGORandomCard, new BingoGameRandomCardReq { bingoId = LogicData.bingoId, Sn = sn });

    public void GameFillReady() => Send(Pck.ROOMBINGOFillCardReady, new BingoGameFillReadyReq { bingoId = LogicData.bingoId });

    public void GameStart() => Send(Pck.ROOMBINGOStart, new BingoGameStartReq { bingoId = LogicData.bingoId });

    public void ShowRank(int page, Action<int>? done = null) => RoomNet.Inst.AskForList(Pck.ROOMBINGOShowRank, new BingoGameShowRankReq { bingoId = LogicData.bingoId, Page = page }, done);

    public void NumberMatch(int card, int number) => Send(Pck.ROOMBINGOMatch, new BingoGameMatchReq { bingoId = LogicData.bingoId, Card = card, Number = number });

    public void Bingo(int card) => Send(Pck.ROOMBINGOBingo, new BingoGameBingoReq { bingoId = LogicData.bingoId, Card = card });

    /// <summary>Tells whoever runs the room that somebody would like to play.</summary>
    /// <param name="isFollow">He joins somebody else's wish.</param>
    /// <param name="ended">Told when it was heard, or refused.</param>
    public static void GameOpeningHope(bool isFollow, Action? ended = null) =>
        RoomNet.Inst.SendMsg<BingoGameOpeningHopeReq, BingoGameOpeningHopeRes>(Pck.ROOMBINGOOpeningHope, new() { isFollow = isFollow }, null, null, ended);

    /// <summary>He looks at something else.</summary>
    public static void LookAway() => Send(Pck.ROOMBINGOInActive, new BingoGameInActiveReq());

    public void PlaySound(string soundName)
    {
        if (!LogicData.setting.soundMute)
            MusicManager.Inst.PlaySoundCleverly(soundName);
    }

    /// <summary>What the room's web service says of it at the door.</summary>
    public void RequestConfig() => RoomLogic.Inst.RequestRoomBingoConfig(reply =>
    {
        LogicData.isOn = reply.BingoOn;
        ShowEntry(reply.BingoStatus == 1);
    });

    public void ShowEntry(bool isActive)
    {
        LogicData.isGameActive = isActive;
        EventManager.Invoke(EventEnum.UpdateSideActivity);
    }
}

public sealed class RoomBingoData
{
    /// <summary>The room has bingo, and one is open there.</summary>
    public bool isOn, isGameActive;

    public string bingoId = "";

    /// <summary>The one for which people can sign up now.</summary>
    public string callingId = "";

    public BingoSetting setting { get => field ??= BingoSetting.Load(); set; }

    public readonly BindProperty<BingoGameModel.State> state = new();

    /// <summary>As the server last told it; null when there is none for the player.</summary>
    public BingoGameModel? gameModel;

    /// <summary>The others play without him: he came too late, or has won with all his cards.</summary>
    public bool isGamePlaying;

    public bool IsOwn => gameModel?.ownerId == PlayerData.Inst.id;

    /// <summary>Seconds until which a card may not call.</summary>
    public readonly Dictionary<int, long> dicLockBingo = [];

    public BingoGameCard? GetCard(int sn) => gameModel?.Cards.Find(card => card.Sn == sn);

    /// <summary>Also tells of the same phase, whose page is then shown anew.</summary>
    public void UpdateState(BingoGameModel.State phase) => state.ForceValue = phase;

    /// <summary>He has left the room.</summary>
    public void Clear()
    {
        (gameModel, isGamePlaying, isGameActive, callingId) = (null, false, false, "");
        dicLockBingo.Clear();
    }

    public void TakeCard(BingoGameCard card)
    {
        if (gameModel?.Cards.FindIndex(own => own.Sn == card.Sn) is >= 0 and var index)
            gameModel.Cards[index] = card;
    }
}
