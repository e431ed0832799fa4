using System.Globalization;
using MiniGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The best of the week in a puzzle game, of the world or among friends. The first three stand on a podium, and the player's own place is always seen.</summary>
public sealed class UIMiniGameRank : FixedUIBase, IOpensWith<IMiniGameRankData>
{
    const int StageNum = 3;

    [Bind] readonly Button btnExit = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly List loopView = null!;
    [Bind("podium/*")] readonly MiniGameRankItem[] top3 = null!;
    [Bind] readonly MiniGameRankItem myRankItem = null!;
    [Bind] readonly Text txtDuration = null!;
    [Bind] readonly Node goDuration = null!;
    [Bind] readonly UIToggleController tabs = null!;

    IMiniGameRankData? _rankData;
    RankTabEnum _currentTab = RankTabEnum.Global;

    bool IsGlobal => _currentTab == RankTabEnum.Global;

    List<RankItem> Items => (IsGlobal ? _rankData?.GetGlobalRankData() : _rankData?.GetFriendsRankData()) ?? [];

    protected override void InitComponent()
    {
        Bind(btnExit, CloseUIForm);
        Bind(btnRule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(_rankData!.GetRuleType())));
        loopView.Init(0, OnLoadItemByIndex);
        tabs.onIndexChanged.Add(OnTabChange);
    }

    protected override void RegisterEvents()
    {
        Hear<RankMiniGameResp>(MessageTypeV2.MiniGameRankingList, reply =>
        {
            if (IsGlobal && reply.Packno + 1 >= reply.Packnum)
                LoadDefault();
        });
        Hear<MiniGameFriendRankResp>(MessageTypeV2.MiniGameFriendRankingList, _ =>
        {
            if (!IsGlobal)
                LoadDefault();
        });
        Hear<GetMiniGamePersonRankScoreResp>(MessageTypeV2.MiniGameGetPersonMaxscore, _ => ShowMyself());
        EachSecond(ShowTimeInfo);
    }

    public void Display(IMiniGameRankData data)
    {
        _rankData = data;
        base.Display();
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
    }

    void OnTabChange(int tabIdx)
    {
        _currentTab = (RankTabEnum)(tabIdx + 1);
        LoadDefault();
        loopView.MoveTo(0);
        AskAgain();
    }

    void LoadDefault()
    {
        var items = Items;
        for (var i = 0; i < StageNum; i++)
            top3[i].Load(items.ElementAtOrDefault(i));
        loopView.Refresh(Math.Max(0, items.Count - StageNum));
        ShowMyself();
        goDuration.SetActive(IsGlobal);
        ShowTimeInfo();
    }

    ListItem? OnLoadItemByIndex(List list, int index)
    {
        var row = list.NewItem();
        row?.GetComponent<MiniGameRankItem>()!.Load(Items.ElementAtOrDefault(index + StageNum));
        return row;
    }

    void ShowMyself()
    {
        var own = (IsGlobal ? _rankData?.GetGlobalRankInfo() : _rankData?.GetFriendsRankInfo()) ?? default;
        myRankItem.LoadMe(own.MyRank, own.MyScore);
    }

    void ShowTimeInfo()
    {
        var end = _rankData?.GetGlobalRankInfo().SettleTime ?? 0;
        txtDuration.Content = end == 0 ? "–" : TextFormat.Fill(LocalizationManager.GetLocalizationData("puzzle_prizes_in"),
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

    public void Load(RankItem? item) => Show(item?.Player, item?.Rank ?? 0, item?.maxScore ?? 0);

    public void LoadMe(int rank, long score) => Show(PlayerData.Inst.m_playershowInfo, rank, score);

    void Show(IPlayerInfo? shown, int rank, long score)
    {
        player = shown;
        txtRank?.Content = rank < 1 ? "–" : rank.ToString(CultureInfo.InvariantCulture);
        head.Show(shown);
        if (shown != null)
            who.Show(shown);
        else
            who.Show("–");
        country.Node.Parent!.SetActive(shown != null);
        if (shown != null)
            AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(shown.GetCountry(), 1)?.flagUrl, country);
        txtScore.Content = txtRank == null || score < Shortened ? score.ToString("N0", CultureInfo.InvariantCulture) : KestroHelper.OptimizeMoney(score);
    }
}
