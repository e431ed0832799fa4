using MiniBetGame;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

// Where the buttons lead, and the way out.
public sealed partial class UIGambling
{
    const string Warning = "gambling_exit_tip_f";

    void BindButtons()
    {
        Bind(btnJackpot, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.GamblingRule) { ParamsDict = { ["index"] = "3" } }));
        Bind(btnHistory, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITrendChart));
        Bind(btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingRank));
        Bind(btnPack, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, false));
        Bind(btnSetting, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingSetting));
        Bind(btn_chat, OpenChat);
        Bind(btn_emoji, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILDQuickChatGambling));
        Bind(btn_players, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPlayers));
        Bind(btnCurrency, GetCoins);
        Bind(btn_bankup, BeDealer);
        Bind(btn_bankdown, () => Ask("gambling_bankdown_tip", GamblingLogic.RequestBankDown));
        Bind(btn_cancelqueue, () => Ask("gambling_cancel_waitting_bankup", () =>
        {
            if (!isBanking)
                GamblingLogic.RequestBankDown();
        }, Logic.BankUpInfo.queueNum));
    }

    static void Ask(string text, Action yes, params object[] values) => UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = text, Params = values, FuncOK = yes });

    static void OpenChat()
    {
        Logic.msgCount = 0;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDMsgGambling);
    }

    /// <summary>The packs once a day, then the shop.</summary>
    static void GetCoins()
    {
        if (Logic.CheckIsPackDailyOpened())
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD));
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, true);
        Logic.RecordPackDailyOpen();
    }

    // Dealers

    void OnBankUp(BankUpResponse reply)
    {
        RefreshBanking();
        if (reply.Result == Common.OperateResult.Success)
            UIManager.Inst.ToastByID("ids_toast_gambling_banking_queued");
    }

    void RefreshBanking()
    {
        var own = Logic.BankUpInfo;
        btn_bankup.Node.SetActive(own.BankUpStatus == BankUpStatus.None);
        btn_bankdown.Node.SetActive(own.BankUpStatus is BankUpStatus.BankUping or BankUpStatus.WattingToBankDown);
        btn_cancelqueue.Node.SetActive(own.BankUpStatus == BankUpStatus.WattingToBankUp);
        txtBankDown.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gambling_bankdown_f"), own.leftBankupNum);
        txtQueue.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gambling_watting_bankup_f"), own.queueNum);
    }

    static void BeDealer()
    {
        if (Logic.GameConfig is not { } config)
            return;
        if (PlayerData.Inst.IsMoneyEnough(MoneyType.GOLD, config.dealerMinMoney))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingBankupTip, config);
        else
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo
            {
                MsgBoxType = MsgBoxType.OK,
                TextValue = "gambling_bankdown_withoutgold",
                Params = [RollingMoney.Write(config.dealerMinMoney)],
                TextOK = "get_more_golds",
                FuncOK = GetCoins,
            });
    }

    // Leaving

    void AskToLeave()
    {
        if (isBanking)
            AskWhetherToLeave(Leave);
        else
            Leave();
    }

    static void AskWhetherToLeave(Action leave) => UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = Warning, TextOK = "table_leave", TextCancel = "table_stay", FuncOK = leave });

    /// <summary>A dealer is asked before the program closes; whoever closes it again means it.</summary>
    bool AskToClose()
    {
        if (!isBanking || UIManager.Inst.Question?.TextValue == Warning)
            return false;
        AskWhetherToLeave(GameWindow.CloseAll);
        return true;
    }

    public override bool GoBack()
    {
        AskToLeave();
        return true;
    }

    static void Leave()
    {
        GatewayOverlay.Hide();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGambling);
        SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
    }

    /// <summary>Whoever is called to a board doesn't leave by the door.</summary>
    protected override void BeforeDestroy()
    {
        Logic.DisConnect();
        Logic.ResetData();
    }
}
