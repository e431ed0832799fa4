using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>How a watched game has ended, until the next one begins. Whoever runs the room need not wait for it.</summary>
public sealed class LudoSimpleSettle : BaseBehaviour
{
    const float RowTime = 0.3f;

    [Bind] readonly float WaitTime = 11;
    [Bind] readonly Node parent = null!;
    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Text txtNextTip = null!;
    [Bind] readonly Node nodeButton = null!;
    [Bind] readonly Button btnSearch = null!;
    [Bind("btnConinue")] readonly Button btnContinue = null!;

    /// <summary>The game is about to be left.</summary>
    public Action? Leaving { get; set; }

    protected override void OnCreated()
    {
        btnSearch.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearch, null));
        btnContinue.onClick.Add(() =>
        {
            if (!RebroadcastLogic.Check())
                return;
            RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
            Close();
        });
    }

    public void StartSimpleSettle(GameResults result)
    {
        btnContinue.About = result;
        WindowMotion.Show(Node, true);
        var isLeading = RoomLogic.Inst.LogicData.isOwnerOrAdmin;
        nodeButton.SetActive(isLeading);
        txtTip.Node.SetActive(!isLeading);
        // In a small room the game ends unseen.
        if (Node.ActiveInHierarchy)
            MusicManager.Inst.PlayGameSound(result.isWin ? SoundDefine.gameWin : SoundDefine.ludoFail);
        Clear();
        if (result.type == MatchType.TEAM || result.vipType == VIPMatchType.VIPTEAM)
        {
            foreach (var (place, team) in result.infos.Chunk(2).Where(static team => team.Length == 2).Index())
                AddRow<EndTeamItem>("Blueprints/UI/Game/Ludo/ResultTeam", place).SetTeamItem(team[0], team[1], place + 1, sensitive: true);
        }
        else
        {
            foreach (var (place, info) in result.infos.Index())
                AddRow<UIGameEndPlayerInfo>("Blueprints/UI/Game/Ludo/ResultRow", place).SetInfo(info, sensitive: true);
        }
        Node.Scale = new(0.6f);
        Node.ScaleTo(1, RowTime).With(Eases.OutBack);
        CountDown((int)WaitTime - 1, ShowTime, inTheDark: true);
    }

    T AddRow<T>(string template, int place) where T : Component
    {
        var row = Templates.Create(template, parent)!;
        row.Scale = Vector2.Zero;
        row.ScaleTo(1, RowTime).With(Eases.OutBack).After(0.2f + place * 0.07f);
        return row.GetComponent<T>()!;
    }

    void ShowTime(int left)
    {
        txtTip.Content = Say("broadcast_begin", left);
        txtNextTip.Content = Say("broadcast_next_game", left);
        if (left == 0)
            Close();
    }

    /// <summary>The game is left with it.</summary>
    public void Close()
    {
        CancelScheduled(nameof(CountDown));
        WindowMotion.Show(Node, false);
        Leaving?.Invoke();
        RebroadcastLogic.Inst.Stop(false);
    }

    void Clear()
    {
        foreach (var row in parent.Children.ToArray())
            row.DestroyNow();
    }
}
