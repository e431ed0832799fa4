using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// The chest that is being unlocked, and the way to the pass.
public sealed partial class UIBattle
{
    const string ChestTweens = "ChestOpenLoop", PassTweens = "EventPassLoop";
    const float PulseTime = 0.6f, Grown = 1.2f, PassDelay = 2, AskDelay = 0.1f;

    [Bind("Left/Chest")] readonly Button m_btnChest = null!;
    [Bind("Left/Chest/plate/picture")] readonly Image m_chestIcon = null!;
    [Bind("Left/Chest/label/text")] readonly Text m_chestText = null!;
    [Bind("Left/Chest/dot")] readonly Node chestReddot = null!;
    [Bind("Left/EventPass")] readonly Button m_btnEventPass = null!;
    [Bind("Left/EventPass/plate/picture")] readonly Node m_eventPassIcon = null!;
    [Bind("Left/EventPass/badge")] readonly Node m_eventPassReddot = null!;

    Node? m_eventPassNoticeObj;
    SkinChestModel? _chestModelNew;
    ChestState currentState = ChestState.NONE;
    GoldPassState m_currentState;
    double _refreshTime;

    // Chests

    void UpdateChestByData()
    {
        var logic = SkinBoxLogic.Inst;
        _chestModelNew = logic.GetUnLockedChest();
        var state = logic.GetCanOpenChest() != null ? ChestState.CHESTCOMPLETD
            : _chestModelNew != null ? ChestState.CHESTCOUNTINGDOWN
            : logic.GetLockedList().Count == 0 ? ChestState.CHESTNONE
            : ChestState.CHESTLOCK;
        m_chestIcon.Sprite = Pictures.Load((logic.GetCanOpenChest() ?? _chestModelNew)?.Picture ?? "Textures/Look/chest-royal");
        if (state != currentState)
            ShowChest(currentState = state);
        UpdateChestReddot(TimeLimitedActivitiesLogic.Inst.LogicData.CanTakeFree);
    }

    void ShowChest(ChestState state)
    {
        Tweens.Kill(ChestTweens);
        m_chestIcon.Node.Scale = Vector2.One;
        if (state == ChestState.CHESTCOUNTINGDOWN)
            ChestCountingDown();
        else
            m_chestText.Key = "30";
        if (state == ChestState.CHESTCOMPLETD)
            m_chestIcon.Node.ScaleTo(Grown, PulseTime).With(Eases.InOutSine).Pulse().Named(ChestTweens);
    }

    protected override void OnUpdate()
    {
        _refreshTime += Clock.FrameTime;
        if (_refreshTime < 1)
            return;
        _refreshTime = 0;
        if (currentState == ChestState.CHESTCOUNTINGDOWN)
            ChestCountingDown();
    }

    void ChestCountingDown()
    {
        var left = _chestModelNew!.GetLeftTime();
        m_chestText.Content = TimeHelper.ConvertToTimeSpan(left, "00:00") ?? "";
        if (left < 0)
            UpdateChestByData();
    }

    /// <summary>The way to the market with its free pack leads over the chests.</summary>
    void UpdateChestReddot(bool hasFreePack) =>
        chestReddot.SetActive(hasFreePack || currentState is ChestState.CHESTCOMPLETD or ChestState.CHESTLOCK || ChestWeekLogic.Inst.HasChestCanOpen());

    void OnOpenChest()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Tag("100016", "SkinChest");
    }

    // The pass

    public Node GetEventPassRT() => m_btnEventPass.Node;

    public void SwapGoldPassState(GoldPassState state) => m_currentState = state;

    void OnIsHasRewardChangeCallBack(object?[]? change) => OnIsHasRewardChangeCallBack();

    static bool IsSeasonOpen => GoldPassMode.Instance.data.GetMainGoldPassConfig() is var config && TimeHelper.ServerSeconds is var now && config.isShow && config.startTime < now && now < config.endTime;

    /// <summary>Shows the way to the pass while its season runs, else the notice of the next one, if there is any.</summary>
    void SetMainGoldPassButton()
    {
        var isOpen = PlayerData.Inst.BattleFlag && IsSeasonOpen;
        WindowMotion.Show(m_btnEventPass.Node, isOpen, m_btnEventPass.Node);
        if (isOpen || !PlayerData.Inst.BattleFlag)
            OnGoldPassNoticeChangeCallBack(false);
        else
            PlazaHttpRequest.Inst.GetGoldPassNoticeConfig();
    }

    void OnGoldPassNoticeChangeCallBack(bool isShow)
    {
        // It is asked for before the season is known, and can be answered after that.
        isShow &= PlayerData.Inst.BattleFlag && GoldPassMode.Instance.init && !IsSeasonOpen;
        if (isShow && m_eventPassNoticeObj.Alive() == null)
        {
            m_eventPassNoticeObj = Templates.Create(Widgets + "PassNotice", Left)!;
            m_eventPassNoticeObj.SiblingIndex = m_btnEventPass.Node.SiblingIndex + 1;
            m_eventPassNoticeObj.GetComponent<Button>()!.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIGoldPassNotice));
        }
        m_eventPassNoticeObj.Alive()?.SetActive(isShow);
    }

    /// <summary>Lets the pass pulse while a reward waits.</summary>
    void OnIsHasRewardChangeCallBack()
    {
        SetMainGoldPassButton();
        var data = GoldPassMode.Instance.data;
        m_currentState = GoldPassMode.Instance.State;
        var isMarked = m_currentState == GoldPassState.ReceiveReward && data.GetMainGoldPassConfig().isShowRedPoint;
        m_eventPassReddot.SetActive(isMarked);
        Tweens.Kill(PassTweens);
        m_eventPassIcon.Scale = Vector2.One;
        if (isMarked)
            m_eventPassIcon.ScaleTo(Grown, PulseTime).With(Eases.InOutSine).Pulse().Named(PassTweens);
    }

    void OnShowUIEventPass()
    {
        if (m_currentState is GoldPassState.SeasonOver or GoldPassState.None)
            UIManager.Inst.MakeSpecifyToast("ids_toast_goldpassexpired");
        else
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
            Tag(GoldPassMode.Instance.data.level.Value.ToString(CultureInfo.InvariantCulture), "EventPass");
        }
    }

    void StopPulses()
    {
        Tweens.Kill(ChestTweens);
        Tweens.Kill(PassTweens);
    }

    public enum ChestState
    {
        CHESTCOMPLETD = 0,
        CHESTCOUNTINGDOWN = 1,
        CHESTLOCK = 2,
        CHESTNONE = 3,
        CHESTINIT = 4,
        NONE = 5,
    }
}
