using Common;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who is at the card table.</summary>
public sealed class UIGamblingPlayers : PopupUIBase
{
    [Bind("ScrollView")] readonly List loopView = null!;
    [Bind("node_num")] readonly Node nodeNum = null!;
    [Bind("node_num/Text")] readonly Text txtNum = null!;

    protected override void InitComponent() =>
        loopView.Rows(static () => GamblingLogic.Inst.OnlineList.Value?.Players, static player => player.Idx, static (GamblingOnlinePlayerWidget row, PlayerInfo player, int place) => row.Init(player, place));

    protected override void RegisterEvents() => Hear<OnlinePlayersResponse>(MessageTypeV2.MinibetOnlinePlayers, _ => Refresh());

    protected override void Ask() => GamblingLogic.Inst.RequestOnlinePlayers();

    protected override void UpdateInfo()
    {
        Refresh();
        loopView.MoveTo(0);
    }

    void Refresh()
    {
        var reply = GamblingLogic.Inst.OnlineList.Value;
        nodeNum.SetActive(reply?.playerCount > 0);
        txtNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gamling_online_num_f"), reply?.playerCount ?? 0);
        loopView.Refresh();
    }
}

/// <summary>Somebody who is there.</summary>
public sealed class GamblingOnlinePlayerWidget : Component
{
    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo headFrame = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Button btn = null!;

    PlayerInfo? playerInfo;

    protected override void OnCreated() => btn.onClick.Add(() => GamblingCard.Open(playerInfo));

    public void Init(PlayerInfo player, int index)
    {
        playerInfo = player;
        var shown = new MiniBetGame.SeatPlayer { playerInfo = player };
        mark.Show(index + 1);
        headFrame.Show(shown);
        who.Show(shown);
    }
}
