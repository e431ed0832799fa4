using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A contest of travellers: chests on the way, and a ranking for whoever has collected enough to see it.</summary>
public sealed class UITravelActivity : PopupUIBase, IOpensWith<Action?>
{
    const float HeightLocked = 1290, Height = 1724;
    const int LargeMedal = 230, SmallMedal = 84;
    const string ExpiredCode = "101901";

    [Bind] readonly Node Panel = null!;
    [Bind] readonly Text txtRemainTime = null!;
    [Bind] readonly Node txtDisplay = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly TravelActivityProgress activityProgress = null!;
    [Bind] readonly Node banner = null!;
    [Bind] readonly Node goLockedBoard = null!;
    [Bind] readonly Node goUnlockBoard = null!;
    [Bind] readonly Node goLoading = null!;
    [Bind] readonly Text txtUnlockNum = null!;
    [Bind] readonly Text txtUnlockEnd = null!;
    [Bind("unlock/bar")] readonly Image unlockBar = null!;
    [Bind("unlock/text")] readonly Text txtUnlockNum2 = null!;
    [Bind] readonly RawImage imgMedal = null!;
    [Bind] readonly RawImage imgMedal2 = null!;
    [Bind] readonly RawImage imgBackground = null!;
    [Bind] readonly List rankView = null!;
    [Bind("meRankItem")] readonly TravelActivityRankItem meRankItem = null!;
    [Bind] readonly Button btnRule = null!;

    Action? _closeAction;
    ChampionShipRankModel? model;
    bool isRunning;

    /// <summary>When the places were told that it knows, in the server's seconds.</summary>
    long toldAt;

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    protected override void InitComponent()
    {
        Bind(btnRule, OnClickRule);
        rankView.Rows(() => model?.championShipRankInfo, static line => line.accountId,
            (TravelActivityRankItem row, ChampionShipRankInfoModel line) => row.LoadData(line, model!.championShipConfig!, line.propNum));
    }

    protected override void RegisterEvents()
    {
        Hear(Logic.LogicData.ChampionShipRankModelData.New(), OnReceiveData);
        HearError(VornaSwaggerProtocal.ChampionShipReceiveReward, OnErrorReceive);
        Hear(HallNet.Inst.OnReconnectEvent, LookAgain);
        EachSecond(UpdateLastDuration);
    }

    public void Display(Action? closeAction)
    {
        (_closeAction, isRunning) = (closeAction, false);
        rankView.MoveTo(0);
        Load(LastKnown());
        Tweens.Kill(this);
        Panel.Size = Panel.Size with { Y = FullHeight };
    }

    /// <summary>What was told the last time, with what he has collected since.</summary>
    ChampionShipRankModel? LastKnown()
    {
        var last = Logic.LogicData.ChampionShipRankModelData.GetData;
        if (last?.championShipConfig is { } config && Logic.LogicData.ChampionShipEnterModelData.Value is { } door && door.endTimeSpan == config.endTimeSpan)
            last.currentPropNum = Math.Max(last.currentPropNum, door.currentPropNum);
        // The places have changed until its end.
        if (last?.championShipConfig is { } ended && toldAt < ended.endTimeSpan && TimeHelper.ServerSeconds >= ended.endTimeSpan)
            last.championShipRankInfo = null;
        return last;
    }

    protected override void Ask() => Logic.RequestChampionRank();

    protected override void BeforeClose()
    {
        base.BeforeClose();
        (_closeAction, var next) = (null, _closeAction);
        next?.Invoke();
    }

    void OnErrorReceive(string code)
    {
        if (code == ExpiredCode)
            CloseUIForm();
    }

    void OnReceiveData(ChampionShipRankModel? data)
    {
        toldAt = TimeHelper.ServerSeconds;
        if (data?.championShipConfig != null)
            Load(data);
        else if (model != null)
            // There is no contest any more.
            CloseUIForm();
    }

    /// <summary>It is small until there are places to see.</summary>
    float FullHeight => goUnlockBoard.ActiveSelf ? Height : HeightLocked;

    void Load(ChampionShipRankModel? data)
    {
        var config = data?.championShipConfig;
        model = config == null ? null : data;
        goLoading.SetActive(config == null);
        banner.SetActive(config != null);
        // When it is over nobody can win more, and everybody may look.
        var isLocked = config != null && data!.currentPropNum < config.unLockRankCount && TimeHelper.ServerSeconds < config.endTimeSpan;
        goLockedBoard.SetActive(isLocked);
        goUnlockBoard.SetActive(config != null && !isLocked);
        Tweens.Kill(this);
        Tweens.Value(Panel.Size.Y, FullHeight, WindowMotion.DimTime, height => Panel.Size = Panel.Size with { Y = height }).Named(this).On(Panel);
        if (config == null || data == null)
            return;
        title.Content = TravelWords.Inst.CupName(config.configId);
        imgMedal.LoadUrl(config.propUrl, true, LargeMedal);
        imgMedal2.LoadUrl(config.propUrl, true, SmallMedal);
        imgBackground.LoadUrl(config.backgroundImageUrl);
        activityProgress.LoadData(config, data.currentPropNum);
        if (isLocked)
            ShowLocked(data.currentPropNum, config.unLockRankCount);
        else
            ShowRanking(data);
        UpdateLastDuration();
    }

    void ShowLocked(long has, int needed)
    {
        // The picture stands in the middle of the sentence.
        string[] parts = LocalizationManager.GetLocalizationData("travel_activity_unlock").Split("{1}");
        txtUnlockNum.Content = TextFormat.Fill(parts[0], needed - has).Trim();
        txtUnlockEnd.Content = parts.ElementAtOrDefault(1)?.Trim() ?? "";
        unlockBar.FillAmount = (float)has / needed;
        txtUnlockNum2.Content = $"{has}/{needed}";
    }

    void ShowRanking(ChampionShipRankModel data)
    {
        rankView.Refresh();
        var own = data.championShipRankInfo?.Find(static line => line.accountId == PlayerData.Inst.id);
        meRankItem.Node.SetActive(own != null);
        if (own != null)
            meRankItem.LoadData(own, data.championShipConfig!, data.currentPropNum);
    }

    void OnClickRule()
    {
        if (model?.championShipConfig is not { } config || HasExpired(config))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, $"{RuleDefine.ConcatH5Url("ChampionshipRule.html")}?activeId={config.configId}");
        TravelSellingPoints.ClickChampionshipRule();
    }

    /// <summary>True, and the player is told, when the contest's result is no longer shown.</summary>
    public static bool HasExpired(ChampionShipConfigModel config)
    {
        if (config.showEndTimeSpan >= TimeHelper.ServerSeconds)
            return false;
        UIManager.Inst.ToastByID("ids_toast_travel_activity_expired", ToastDelayType.ShortDelay);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelActivity);
        return true;
    }

    /// <summary>While there was no line others went on, and it can have ended.</summary>
    void LookAgain()
    {
        if (model?.championShipConfig is { } config && TimeHelper.ServerSeconds >= config.endTimeSpan)
            ShowResult();
        else
            Logic.RequestChampionRank();
    }

    /// <summary>It has ended before his eyes: he sees all places, and what his own has brought. Where another page covers the journey he would be paid and never read of it.</summary>
    static void ShowResult()
    {
        if (!Logic.IsInTravel)
            return;
        Logic.RequestChampionRank();
        Logic.RequestCheckChampionShipReward(static result => Logic.OnCheckChampionShipReward(result, null));
    }

    /// <summary>First until it ends, then as long as its result is shown. The next one takes its place.</summary>
    void UpdateLastDuration()
    {
        if (model?.championShipConfig is not { } config)
            return;
        var now = TimeHelper.ServerSeconds;
        var isOver = now >= config.endTimeSpan;
        if (isOver && isRunning)
            ShowResult();
        isRunning = !isOver;
        if (now > config.showEndTimeSpan)
            AskSoon(AskAgain);
        txtDisplay.SetActive(isOver);
        txtRemainTime.Content = now < config.beginTimeSpan ? " " : TimeHelper.GetDurationString(Math.Max(0, (isOver ? config.showEndTimeSpan : config.endTimeSpan) - now), hasSeconds: true);
    }
}
