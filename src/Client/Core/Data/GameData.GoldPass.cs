namespace Vorna;

// When the gold pass is offered.
public sealed partial class GameData
{
    const int Day = 86_400;
    const string SeasonKey = "goldpassseasonNo";

    static readonly OfPlayer<bool> isOffered = new(static _ => false);

    /// <summary>It has offered itself already.</summary>
    public static bool IsGoldPassPop
    {
        get => isOffered.Value;
        set => isOffered.Value = value;
    }

    public bool GoldPassInfoModelChange;
    public bool GoldPassModeChange;
    public bool GoldPassModeIsBuyPassChange;

    protected override void OnEnabled() => RegisterMethod();

    /// <summary>Listens to the pass, once however often it is called.</summary>
    public void RegisterMethod()
    {
        GoldPassInfoModelChange = GoldPassModeChange = GoldPassModeIsBuyPassChange = false;
        var (info, mode) = (GoldPassInfoModel.Instance, GoldPassMode.Instance);
        info.OnBaseDataValueChanged -= MarkInfo;
        info.OnBaseDataValueChanged += MarkInfo;
        mode.OnBaseDataValueChanged -= MarkMode;
        mode.OnBaseDataValueChanged += MarkMode;
        mode.isBuyPass.OnBaseDataValueChanged -= MarkBought;
        mode.isBuyPass.OnBaseDataValueChanged += MarkBought;
    }

    void MarkInfo(object data) => GoldPassInfoModelChange = true;

    void MarkMode(object data) => GoldPassModeChange = true;

    void MarkBought(object data) => GoldPassModeIsBuyPassChange = true;

    public void SetGoldPassTime()
    {
        if (PlayerPrefsUtil.GetIntWithID("startPopTime", 0, "") < TimeHelper.ServerSeconds)
            PlayerPrefsUtil.SetIntWithID("startPopTime", (int)TimeHelper.ServerSeconds + Day, "");
    }

    public void SetPopGoldPass()
    {
        StartNewSeason(GoldPassInfoModel.Instance.goldPassConfig.seasonNo.Value);
        var mode = GoldPassMode.Instance;
        var config = mode.data.GetPopGoldPassConfig();
        if (mode.data.endTimeSpan.Value == -1 || config.isBuyPop != mode.isBuyPass.isBuy.Value || !config.isPop)
            return;

        if (config.popType == 2)
        {
            var last = PlayerPrefsUtil.GetFloatWithID("goldpasspop", 0, "");
            if (last == 0 || TimeHelper.ServerSeconds - last >= Day)
                QueueGoldPass();
            return;
        }

        var days = PlayerPrefsUtil.GetIntWithID("goldpasspopDays", 0, "");
        var times = PlayerPrefsUtil.GetIntWithID("goldpasspopPerDay", 0, "");
        var start = PlayerPrefsUtil.GetIntWithID("startPopTime", 0, "");
        if (start == 0 || (start < TimeHelper.ServerSeconds && days < config.popDays))
        {
            PlayerPrefsUtil.SetIntWithID("goldpasspopDays", days + 1, "");
            PlayerPrefsUtil.DeleteKeyWithID("goldpasspopPerDay", "");
            times = 0;
        }
        if (times >= config.popCount)
            return;
        if (!IsGoldPassPop)
            QueueGoldPass();
        IsGoldPassPop = true;
    }

    static void StartNewSeason(int season)
    {
        const int Never = -2;
        if (season == 0)
            return;
        var last = PlayerPrefs.GetInt(SeasonKey, Never);
        if (last != Never && last != season)
            HallNet.Inst.ClearGoldPassData();
        PlayerPrefs.SetInt(SeasonKey, season);
    }

    static void QueueGoldPass() => UIManager.Inst.AddLoginPopList(UIDataMgr.UIBuyGoldPass, PopIndex.EventPass);
}
