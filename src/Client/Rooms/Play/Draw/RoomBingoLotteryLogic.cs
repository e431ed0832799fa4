using System.Text.Json;
using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The draw for which people buy two cards. Its phases follow from <see cref="BingoDraw"/> and the clock.</summary>
public sealed class RoomBingoLotteryLogic : SingletonLogic<RoomBingoLotteryLogic, RoomBingoLotteryData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void BingoView() => Send(Pck.RECREATIONBINGOView, new BingoLotteryViewReq { userId = PlayerData.Inst.id });

    public void CardSubmit(BingoGameCard card)
    {
        if (LogicData.gameModel.Value is { } game)
            Send(Pck.RECREATIONBINGOCardSubmit, new BingoLotteryCardSettingsReq { bingoId = game.bingoId, Card = card });
    }

    public void RandomCard(int sn)
    {
        if (LogicData.gameModel.Value is { } game)
            Send(Pck.RECREATIONBINGORandomCard, new BingoLotteryRandomCardReq { bingoId = game.bingoId, Sn = sn });
    }

    public void BuyCard(int stake, Action? ended = null)
    {
        if (LogicData.gameModel.Value is { } game)
            RoomNet.Inst.SendMsg<BingoLotteryBuyCardReq, BingoLotteryBuyCardRes>(Pck.RECREATIONBINGOBuy, new() { bingoId = game.bingoId, betDiamond = stake }, null, ended: ended);
    }

    /// <summary>He looks at something else.</summary>
    public static void LotteryExit() => Send(Pck.RECREATIONBINGOLotteryExit, new BingoLotteryExitReq());

    /// <summary>What the room's web service says of it at the door.</summary>
    public void RequestConfig() => RoomLogic.RequestRoomBingolotteryConfig(reply =>
    {
        LogicData.isOn = reply.AndroidGameOn == Web.RespBingoLotteryConfig.Status.On;
        EventManager.Invoke(EventEnum.UpdateSideActivity);
    });
}

public sealed class RoomBingoLotteryData
{
    public bool isOn;

    public readonly BindProperty<BingoLotteryModel> gameModel = new();

    public BingoLotteryUserData setting { get => field ??= BingoLotteryUserData.Load(); set; }
}

/// <summary>What the player keeps for the next draw: his last two cards, and whether he wants to hear the balls.</summary>
public sealed class BingoLotteryUserData
{
    const string Key = "BingoLotterySetting";
    const int Kept = 2;

    public bool soundMute;

    /// <summary>The newest first.</summary>
    public List<int[]> cardHistory = [];

    public static BingoLotteryUserData Load()
    {
        var data = JsonText.Read<BingoLotteryUserData>(PlayerPrefsUtil.GetStringWithID(Key, "", "_")) ?? new BingoLotteryUserData();
        data.cardHistory.RemoveAll(static card => !BingoGameCard.IsAllowed(card));
        return data;
    }

    public void Save() => PlayerPrefsUtil.SetStringWithID(Key, JsonSerializer.Serialize(this, JsonText.Options), "_");

    /// <summary>Only full ones, and each once.</summary>
    public void SetCards(int[] card)
    {
        if (card.Contains(0) || cardHistory.Exists(known => known.AsSpan().SequenceEqual(card)))
            return;
        cardHistory = [card, .. cardHistory.Take(Kept - 1)];
        Save();
    }
}
