using GameHall;
using Vorna.Engine;

namespace Vorna;

// The way back into a game that still runs.
public sealed partial class UIMain
{
    const int JoinTime = 30;

    /// <summary>With less than the smallest stake the player gets free coins.</summary>
    const int SmallestStake = 500;

    void OnLoginRes(LoginResponse reply) => Relink(reply.matchInfo);

    void OnRelinkRes(RoomDataResponse reply) => Relink(reply.matchInfo);

    internal static void Relink(MatchInfo? match)
    {
        if (match != null)
            RelinkLudo(match);
    }

    public static void RelinkLudo(MatchInfo match) => UIManager.Inst.ShowMsgBox(new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK_CANCEL,
        MsgValueFrom = MsgValueFrom.Toast,
        TextValue = "ids_toast_progressGame",
        FunckBeforeOK = UIManager.Inst.ClearPopSequence,
        FuncOK = () => GoBack(match),
        FuncCancel = () => GiveUp(match),
    });

    /// <summary>On a dead line the question comes again with the next login.</summary>
    static void GoBack(MatchInfo match)
    {
        if (!HallNet.Inst.IsPlusConnected())
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
            return;
        }
        UIManager.Inst.ShowBigLoading(JoinTime);
        MatchLogic.Inst.GoBackToGame(match);
    }

    static void GiveUp(MatchInfo match)
    {
        if (PlayerData.Inst.gold < SmallestStake)
            HallNet.Inst.RequestFreeGold(1);
        MatchLogic.Inst.SendMatchReGameOp(match.Roomid, 0, null);
    }
}
