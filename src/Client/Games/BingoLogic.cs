namespace Vorna;

public sealed class BingoLogic : SingletonLogic<BingoLogic, BingoData>
{
    public void RequestCancelMatchBingo()
    {
    }

    /// <summary>The things that help at bingo, and how long they last.</summary>
    public void RequestBingoProp()
    {
    }

    public void StartBingoGame(long roomId, string token, int serverId)
    {
    }

    /// <summary>Asks for another game after a result; the answer is told to everybody.</summary>
    public void SendBingoGameBack() =>
        HallNet.Inst.SendMsgV2(MessageTypeV2.BingoMatchRegameReq, new BingoGame.BingoGameBackRequest { Idx = PlayerData.Inst.id });

    public void DisConnect()
    {
    }
}
