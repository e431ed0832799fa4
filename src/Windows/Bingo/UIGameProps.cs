using Vorna.Engine;

namespace Vorna;

/// <summary>Helpers for bingo: packs to get more, and one's own.</summary>
public sealed class UIGameProps : PopupUIBase, IOpensWith<bool>
{
    [Bind("Panel/tabs")] readonly UIToggleController tabs = null!;
    [Bind("Panel/buy")] readonly BuyPropsPanel buy = null!;
    [Bind("Panel/own")] readonly MyPropsPanel own = null!;
    [Bind("Panel/rule")] readonly Button rule = null!;
    [Bind("Panel/loading")] readonly Node m_loading = null!;

    protected override void InitComponent()
    {
        Bind(rule, OnRuleBtnDown);
        tabs.onIndexChanged.Add(static index =>
        {
            BingoMatchLogic.Inst.LogicData.HelpersTab = index;
            EventManager.Inst.OnGamePropsChanged.Invoke(index);
        });
        own.OnMore = () => tabs.ChangeTog(0);
    }

    protected override void RegisterEvents()
    {
        AdRewardLogic.Inst.Register(AdType.BingoGift);
        Hear(GamePropsOP.REFRESH_MY_PROP, own.SetPropsInfo);
        Hear(GamePropsOP.JUDGE_CANBY, buy.Show);
        Hear(GamePropsOP.JUMP_BUYPROPPANEL, buy.Show);
        Hear(GamePropsOP.SHOW_LOADING, () => m_loading.SetActive(true));
        Hear(GamePropsOP.HIDE_LOADING, () => m_loading.SetActive(false));
    }

    protected override void Ask()
    {
        HallNet.Inst.SendFlushCurrency();
        BingoMatchLogic.Inst.SendBuyGift();
    }

    protected override void RemoveEvents() => AdRewardLogic.Inst.Unregister(AdType.BingoGift);

    /// <param name="withFilms">Whether films can be watched here. Whoever waits for a round has no time for one.</param>
    public void Display(bool withFilms)
    {
        m_loading.SetActive(false);
        BingoMatchData.OnLoginRequestInfo();
        buy.IsAdEvent = withFilms;
        buy.Show();
        tabs.ChangeTog(BingoMatchLogic.Inst.LogicData.GetBingoBuyGiftRedDotStatus ? 0 : BingoMatchLogic.Inst.LogicData.HelpersTab);
    }

    static void OnRuleBtnDown() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.BingoProp) { ParamsDict = { ["mode"] = "1", ["tabHide"] = "1" } });

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
