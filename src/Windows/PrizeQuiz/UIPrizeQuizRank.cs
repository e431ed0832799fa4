using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Who has won most with the dice in this season, among all and among friends.</summary>
public sealed class UIPrizeQuizRank : PopupUIBase
{
    [Bind] readonly Toggle togFriends = null!;
    [Bind] readonly Toggle togAll = null!;
    [Bind("rows")] readonly List list = null!;
    [Bind] readonly PrizeQuizRankItem own = null!;

    List<PrizeQuizRankInfoModel>? ranks;
    PrizeQuizRankInfoModel? myself;

    static PrizeQuizLogic Logic => PrizeQuizLogic.Inst;

    protected override void InitComponent()
    {
        list.Rows(() => ranks, static rank => rank.accountId, static (PrizeQuizRankItem row, PrizeQuizRankInfoModel rank) => row.Init(rank));
        Bind(togFriends, Choose);
        Bind(togAll, Choose);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnPrizeAllListUpdate, all => Show(all, togAll));
        Hear(EventManager.Inst.OnPrizeFriendListUpdate, friends => Show(friends, togFriends));
        Hear(EventManager.Inst.OnPrizeMyselfRankUpdate, me =>
        {
            myself = me;
            ShowOwn();
        });
    }

    protected override void UpdateInfo()
    {
        togFriends.SetWithoutEvent(false);
        togAll.SetWithoutEvent(true);
        Choose(isOn: true);
    }

    /// <summary>Those of the other list don't stand there as if they were of this one.</summary>
    void Choose(bool isOn)
    {
        if (!isOn)
            return;
        ranks = null;
        list.Refresh();
        AskAgain();
    }

    protected override void Ask()
    {
        if (togAll.IsOn)
            Logic.RequestAllRankList();
        else
            Logic.RequestFriendRankList();
        Logic.RequestPrizeMyself();
    }

    void Show(List<PrizeQuizRankInfoModel> rows, Toggle tab)
    {
        if (!tab.IsOn)
            return;
        ranks = rows;
        list.Refresh();
        ShowOwn();
    }

    void ShowOwn()
    {
        if (myself == null)
            return;
        myself.rank = ranks?.Find(static rank => rank.accountId == PlayerData.Inst.id)?.rank ?? -1;
        own.Node.SetActive(true);
        own.Init(myself);
    }
}

/// <summary>Somebody in the ranking of the dice.</summary>
public sealed class PrizeQuizRankItem : Component
{
    const int Listed = 100;

    /// <summary>What the name and the amount share.</summary>
    const float Room = 464, WidestName = 380;

    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText m_name = null!;
    [Bind] readonly Text m_coinText = null!;

    public void Init(PrizeQuizRankInfoModel row)
    {
        mark.Show(row.rank, row.rank < 1 ? "–" : row.rank > Listed ? $"{Listed}+" : null);
        if (row.accountId == PlayerData.Inst.id)
            head.ShowMe();
        else
            head.Show((int)row.accountId, row.avatarUrl, row.avatarFrameId, row.GifAtlasInfo);
        m_coinText.Content = UIGambling.Short(row.prizeNum);
        m_name.OptimizeName(row.name ?? "", 16, maxWidth: Math.Min(WidestName, Room - m_coinText.PreferredWidth));
    }
}
