using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the windows on the way to a team game share: the sign of the team's rules, and what a lost line means.</summary>
public abstract class TeamWindow : FixedUIBase
{
    const int NewTeam = 2;

    [Bind("Close")] protected readonly Button m_close = null!;
    [Bind("TeamType/rules")] readonly Node rules = null!;
    [Bind("TeamType/picture")] readonly Image picture = null!;

    protected static int OwnId => PlayerData.Inst.id;

    protected override void RegisterEvents()
    {
        AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, OnLoginRes);
        var events = EventManager.Inst;
        events.HallNetConnectError += LostNet;
        events.lostNet += LostNet;
        HallNet.Inst.OnReconnectEvent += OnConnectEnd;
        HallNet.Inst.WebSocket.OnStartReconnect += OnReConnectStart;
    }

    protected override void RemoveEvents()
    {
        var events = EventManager.Inst;
        events.HallNetConnectError -= LostNet;
        events.lostNet -= LostNet;
        if (HallNet.Inst is not { } hall)
            return;
        hall.OnReconnectEvent -= OnConnectEnd;
        hall.WebSocket.OnStartReconnect -= OnReConnectStart;
    }

    /// <summary>The newer rules have a picture of their own.</summary>
    protected void ShowTeamType(int teamType)
    {
        rules.SetActive(true);
        picture.Node.SetActive(false);
        if (teamType != NewTeam)
            return;
        PictureDownloader.Inst.GetRes(MatchLogic.Inst.newTeamConfigData.GetBigUrl(), ResEnum.Pic, picture.Node, found =>
        {
            picture.Sprite = found.sprite;
            picture.SetNativeSize();
            picture.Node.SetActive(true);
            rules.SetActive(false);
        });
    }

    // The line

    /// <summary>The server has given the place up when the line comes back without a game.</summary>
    protected abstract void OnPlaceLost();

    protected virtual void LostNet()
    {
        OnReConnectStart();
        HallNet.Inst.StartReconnect();
    }

    static void OnReConnectStart() => UIManager.Inst.ShowBigLoading();

    static void OnConnectEnd() => UIManager.Inst.HideBigLoading();

    void OnLoginRes(LoginResponse res)
    {
        if (res.matchInfo is { } match)
        {
            MatchLogic.Inst.GoBackToGame(match);
            return;
        }
        UIManager.Inst.HideBigLoading();
        OnPlaceLost();
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_noNet" });
    }
}
