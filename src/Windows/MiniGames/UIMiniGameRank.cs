using System.Globalization;
using MiniGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The best of the week in a puzzle game, of the world or among friends. The first three stand on a podium, and the player's own place is always seen.</summary>
public sealed class UIMiniGameRank : FixedUIBase, IOpensWith<IMiniGameRankData>
{
    const int StageNum = 3;

    [Bind] readonly Button btnRule = null!;
    [Bind] readonly List loopView = null!;
    [Bind("podium/*")] readonly MiniGameRankItem[] top3 = null!;
    [Bind] readonly MiniGameRankItem myRankItem = null!;
    [Bind] readonly Text txtDuration = null!;
    [Bind] readonly Node goDuration = null!;
    [Bind] readonly UIToggleController tabs = null!;

    IMiniGameRankData? _rankData;
    RankTabEnum _currentTab = RankTabEnum.Global;
    bool isTold, knowsOwnScore;

    bool IsGlobal => _currentTab == RankTabEnum.Global;

    ShowRankInfo Own => (IsGlobal ? _rankData?.GetGlobalRankInfo() : _rankData?.GetFriendsRankInfo()) ?? default;

    List<RankItem> Items => (IsGlobal ? _rankData?.GetGlobalRankData() : _rankData?.GetFriendsRankData()) ?? [];

    protected override void InitComponent()
    {
        Bind(btnRule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(_rankData!.GetRuleType())));
        loopView.Rows(() => Items.Skip(StageNum).ToArray(), static item => item.Player?.Idx, (MiniGameRankItem row, RankItem item) => row.Load(item, isTold));
        tabs.onIndexChanged.Add(OnTabChange);
    }

    protected override void RegisterEvents()
    {
        Hear<RankMiniGameResp>(MessageTypeV2.MiniGameRankingList, reply =>
        {
            if (IsGlobal && reply.Packno + 1 >= reply.Packnum)
                ShowTold();
        });
        Hear<MiniGameFriendRankResp>(MessageTypeV2.MiniGameFriendRankingList, _ =>
        {
            if (!IsGlobal)
                ShowTold();
        });
        Hear<GetMiniGamePersonRankScoreResp>(MessageTypeV2.MiniGameGetPersonMaxscore, _ =>
        {
            knowsOwnScore = true;
            ShowMyself();
        });
        EachSecond(ShowTimeInfo);
    }

    public void Display(IMiniGameRankData data)
    {
        (_rankData, knowsOwnScore) = (data, false);
        tabs.ChangeTog(0);
        OnTabChange(0);
    }

    protected override void Ask()
    {
        _rankData?.RequestMyRank();
        if (IsGlobal)
            _rankData?.RequestGlobalRank();
        else
            _rankData?.RequestFriendsRank();
        // What is fresh isn't asked for again, and no answer comes.
        if (Own.IsTold)
            ShowTold();
    }

    void OnTabChange(int tabIdx)
    {
        _currentTab = (RankTabEnum)(tabIdx + 1);
        isTold = false;
        LoadDefault();
        loopView.MoveTo(0);
        AskAgain();
    }

    void ShowTold()
    {
        isTold = true;
        LoadDefault();
    }

    void LoadDefault()
    {
        var items = Items;
        for (var i = 0; i < StageNum; i++)
            top3[i].Load(items.ElementAtOrDefault(i), isTold);
        loopView.Refresh();
        ShowMyself();
        ShowTimeInfo();
    }

    void ShowMyself()
    {
        var own = Own;
        myRankItem.LoadMe(own.MyRank, own.MyScore > 0 || knowsOwnScore ? own.MyScore : null, isTold);
    }

    void ShowTimeInfo()
    {
        var end = _rankData?.GetGlobalRankInfo().SettleTime ?? 0;
        goDuration.SetActive(IsGlobal && end > 0);
        txtDuration.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("puzzle_prizes_in"),
            TimeHelper.GetDurationString((int)(Math.Max(0, end - TimeHelper.ServerMilliseconds) / 1000), true));
    }
}

/// <summary>Somebody in the ranking of a puzzle game, on the podium or in a row.</summary>
public sealed class MiniGameRankItem : Component
{
    /// <summary>From here on rows tell thousands.</summary>
    const long Shortened = 10_000;

    [Bind] readonly Text? txtRank = null;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image country = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind("number")] readonly Text txtScore = null!;

    IPlayerInfo? player;

    protected override void OnCreated() => GetComponent<Button>()?.onClick.Add(OnClickHead);

    void OnClickHead()
    {
        if (player != null)
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowRanked(player);
    }

    /// <param name="isTold">Before that nobody knows that the place is free.</param>
    public void Load(RankItem? item, bool isTold) => Show(item?.Player, item?.Rank ?? 0, item?.maxScore, isTold);

    /// <param name="score">Null while nobody knows it.</param>
    /// <param name="isTold">Before that nobody knows that he has no place.</param>
    public void LoadMe(int rank, long? score, bool isTold) => Show(PlayerData.Inst.m_playershowInfo, rank, score, isTold);

    void Show(IPlayerInfo? shown, int rank, long? score, bool isTold)
    {
        player = shown;
        txtRank?.Content = rank < 1 ? isTold ? "–" : "" : rank.ToString(CultureInfo.InvariantCulture);
        head.Show(shown);
        Put(head.Node, shown != null || isTold);
        if (shown != null)
            who.Show(shown);
        else
            who.Show(isTold ? "–" : "");
        Put(country.Node.Parent!, shown != null);
        if (shown != null)
            AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(shown.GetCountry(), 1)?.flagUrl, country);
        // The star before it too.
        Put(txtScore.Node.Parent!, score != null);
        if (score is { } points)
            txtScore.Content = txtRank == null || points < Shortened ? points.ToString("N0", CultureInfo.InvariantCulture) : KestroHelper.OptimizeMoney(points);
    }

    static void Put(Node part, bool isThere)
    {
        if (isThere)
            WindowMotion.Show(part, true);
        else
            part.SetActive(false);
    }
}
