using Vorna.Engine;

namespace Vorna;

/// <summary>What the windows on the way to a team game share.</summary>
public abstract class TeamWindow : WaitingForPlayers
{
    const int NewTeam = 2;

    [Bind("Close")] protected readonly Button m_close = null!;
    [Bind("TeamType/rules")] readonly Node rules = null!;
    [Bind("TeamType/picture")] readonly Image picture = null!;

    protected static int OwnId => PlayerData.Inst.id;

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

    /// <summary>Gives the team or the search up.</summary>
    protected abstract void Leave();

    protected override void OnPlaceLost()
    {
        Leave();
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_noNet" });
    }
}
