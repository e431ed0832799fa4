using Game.Hall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>All rankings that there are now, each with its first three. What is on only for a while stands above, and its result below.</summary>
public sealed class UIRankEnterNew : FixedUIBase, IOpensWith<List<RankChartResultModel>?>
{
    [Bind] readonly List ScrollView = null!;
    [Bind] readonly Node loading = null!;

    /// <summary>Null until they are known.</summary>
    List<RankChartResultModel>? typeList;

    static GameRankMgr? mgr => Game.GameHallMgr.Inst?.GameRankMgr;

    protected override void InitComponent() =>
        ScrollView.Rows(() => typeList, static board => board.rankId, static (RankEnterItemNew card, RankChartResultModel board) => card.Init(board));

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.LineIsBack, Refresh);
        Hear(EventManager.Inst.DayBegan, Refresh);
        Hear<ActivitySeasonInfoModel?>(VornaSwaggerProtocal.GetActivitySeasonInfo, _ => ExplainChallenge());
    }

    static void Refresh() => mgr?.UpdateRankPanel(0);

    /// <param name="boards">Null while they are on their way.</param>
    public void Display(List<RankChartResultModel>? boards)
    {
        if (boards is { Count: > 0 })
            typeList = UpdateSortRankItem(boards);
        else if (boards != null)
            typeList ??= [];
        loading.SetActive(typeList == null);
        ScrollView.Refresh();
        ExplainChallenge();
    }

    void ExplainChallenge()
    {
        if (typeList?.Count > 0 && mgr?.ActivityRankShowData is { } season && TimeHelper.ServerSeconds < season.endTimeSpan)
            CheckActitivtyRankRule(season);
    }

    static List<RankChartResultModel> UpdateSortRankItem(List<RankChartResultModel> boards)
    {
        var now = TimeHelper.ServerSeconds;
        return [.. boards.Where(board => (RankBoard)board.rankId switch
        {
            RankBoard.Global => NewModuelLogic.Inst.IsModuleActive(GameHall.AccountAnimationType.GlobalRankOpenAnimation),
            RankBoard.LeagueStar => NewModuelLogic.Inst.IsModuleActive(GameHall.AccountAnimationType.LegendOpenAnimation),
            RankBoard.SuperStar or RankBoard.Activity => now < board.showEndTimeSpan,
            _ => true,
        }).OrderBy(board => (RankBoard)board.rankId switch
        {
            RankBoard.SuperStar => now < mgr?.SupernovaSettleTime ? 0 : 3,
            RankBoard.Activity => 1,
            _ => 2,
        })];
    }

    /// <summary>A new challenge explains itself once.</summary>
    static void CheckActitivtyRankRule(ActivitySeasonInfoModel season)
    {
        if (PlayerPrefsUtil.GetBoolWithID($"{PPDefine.SHOW_AVTIVITY_RULES_TIP}{season.seasonId}", false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID($"{PPDefine.SHOW_AVTIVITY_RULES_TIP}{season.seasonId}", true, "_");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.RankActiveRankGuideRule) { ParamsDict = { ["type"] = season.mode ?? "" } });
        TrackEventManager.TagExpo("3000028", "challenge_rank_expo", "challenge_rank");
    }
}

/// <summary>The way to one ranking.</summary>
public sealed class RankEnterItemNew : Button
{
    [Bind] readonly Image picture = null!;
    [Bind] readonly Text titletext = null!;
    [Bind] readonly Text about = null!;
    [Bind("top3/*")] readonly Node[] top3 = null!;
    [Bind] readonly Node timeLimit = null!;
    [Bind("timeLimit/txt")] readonly Text timeTxt = null!;
    [Bind] readonly Node finger = null!;

    int curType;
    double checkedAt;
    bool isLimit, wasOn;

    static GameRankMgr? mgr => Game.GameHallMgr.Inst?.GameRankMgr;

    /// <summary>It can become known only after the card.</summary>
    long End => ((RankBoard)curType == RankBoard.SuperStar ? mgr?.SupernovaSettleTime : mgr?.ActivitySettleTime) ?? 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        onClick.Add(() => mgr?.EnterSubRankPanel(curType));
    }

    /// <summary>Colour, picture and name of a ranking.</summary>
    static (string Style, string Picture, string Title) SetItemUI(int itemType) => (RankBoard)itemType switch
    {
        RankBoard.Global => ("btn purple", "Textures/Emoji/globe", "global"),
        RankBoard.Friend => ("btn blue", "Textures/Emoji/friends", "rank_friends"),
        RankBoard.LeagueStar => ("btn lagoon", "Textures/Look/cup-6", "legend_star"),
        RankBoard.JoyMaker => ("btn pink", "Textures/Emoji/cake", "zuziraze"),
        RankBoard.SuperStar => ("btn saffron", "Textures/Emoji/star", "super_star1"),
        RankBoard.Activity => ("btn green", "Textures/Emoji/target", "rank_challenge"),
        _ => ("btn grey", "Textures/Emoji/trophy", ""),
    };

    public void Init(RankChartResultModel board)
    {
        curType = board.rankId;
        var (style, sprite, title) = SetItemUI(curType);
        GetComponent<Image>()!.Style = style;
        picture.Sprite = Pictures.Load(sprite);
        titletext.Key = title;
        about.Key = $"rank_about_{curType}";
        (isLimit, wasOn) = (board.isLimit, false);
        timeLimit.SetActive(isLimit);
        TimeGoOn();
        foreach (var (index, place) in top3.Index())
            Show(place, board.rankModels?.ElementAtOrDefault(index));
        PointToSuperStars();
    }

    /// <summary>Whoever has been told of them is shown once where they are.</summary>
    void PointToSuperStars()
    {
        finger.SetActive((RankBoard)curType == RankBoard.SuperStar);
        if (finger.ActiveSelf && GuideManager.Inst.IsLocalGuideFinish(GuideType.SUPER_STAR_GUIDE))
            GuideManager.Inst.StartGuide(GuideType.WEAK_SUPER_STAR_ENTER, 1);
    }

    static void Show(Node place, RankChartAccountModel? player)
    {
        var (head, who) = (place.FindBelow("head")!.GetComponent<HeadInfo>()!, place.FindBelow("who")!.GetComponent<PlayerName>()!);
        place.FindBelow("medal")!.SetActive(player != null);
        if (player == null)
        {
            head.Show(null);
            who.Show("–");
            return;
        }
        head.Show(player);
        who.Show(player.accountId == PlayerData.Inst.id && PlayerData.Inst.m_playershowInfo is { } me ? me : player);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!isLimit || Clock.RealTime < checkedAt + 1)
            return;
        checkedAt = Clock.RealTime;
        TimeGoOn();
    }

    void TimeGoOn()
    {
        var left = End - TimeHelper.ServerSeconds;
        // Whatever ends before his eyes moves down, or goes.
        if (wasOn && left <= 0)
            mgr?.UpdateRankPanel(0);
        wasOn = left > 0;
        timeTxt.Content = left > 0 ? TimeHelper.TimeBackwardOld(left, useLessOne: true) : LocalizationManager.GetLocalizationData("expired");
    }
}
