using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>One of the winners of the day.</summary>
public sealed class SlotMachineRankItem : Component
{
    const int Medals = 3;

    [Bind] readonly Text txtRank = null!;
    [Bind] readonly Image goRank = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind("about/txtName")] readonly PlayerName txtName = null!;
    [Bind("about/sum")] readonly Node sum = null!;
    [Bind("about/sum/txtSumWinNum")] readonly Text txtSumWinNum = null!;
    [Bind] readonly Node goReward = null!;
    [Bind("goReward/sum/txtWinNum")] readonly Text txtWinNum = null!;
    [Bind("goReward/txtWinPercent")] readonly Text txtWinPercent = null!;
    [Bind] readonly Button btnHead = null!;

    IPlayerInfo? player;

    protected override void OnCreated() => btnHead.onClick.Add(OpenCard);

    /// <param name="rankInfo">Null for somebody who is not among them.</param>
    /// <param name="meTotal">What the player has won, who may be too far down to be told. Null while nobody knows it.</param>
    public void Load(SlotGameUser? rankInfo, bool isMe, long? meTotal)
    {
        var isTold = !isMe || meTotal != null;
        sum.SetActive(isTold);
        goReward.SetActive(isTold);
        var rank = rankInfo?.Rank ?? 0;
        var hasMedal = rank is > 0 and <= Medals;
        goRank.Node.SetActive(hasMedal);
        txtRank.Node.SetActive(!hasMedal);
        txtRank.Content = rank > 0 ? rank.ToString(CultureInfo.InvariantCulture) : isTold ? "20+" : "";
        if (hasMedal)
            goRank.Sprite = Pictures.Load($"Textures/Emoji/medal{rank}");
        player = isMe ? PlayerData.Inst.m_playershowInfo : rankInfo;
        if (isMe)
            head.ShowMe();
        else
            head.Show(rankInfo);
        if (player != null)
            txtName.Show(player);
        txtSumWinNum.Content = UIGambling.Short((isMe ? meTotal : rankInfo?.Total) ?? 0);
        txtWinNum.Content = UIGambling.Short(rankInfo?.Reward ?? 0);
        txtWinPercent.Content = rankInfo == null ? "" : TextFormat.Fill(
            LocalizationManager.GetLocalizationData(isMe ? "ids_ui_rank_win_pool_percent_me" : "ids_ui_rank_win_pool_percent_other"), (rankInfo.Ratio * 100).ToString("0.##", CultureInfo.InvariantCulture));
    }

    void OpenCard()
    {
        if (player != null)
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowRanked(player);
    }
}
