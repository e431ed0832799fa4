using System.Globalization;
using ChessGame;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>The buttons above and below the board, and what they tell of the room.</summary>
public sealed class UILudoOperate : BaseBehaviour
{
    const float NewRuleTime = 5;

    [Bind] readonly Button btnSetting = null!;
    [Bind] readonly Button btnBet = null!;
    [Bind] readonly Button btnSpectator = null!;
    [Bind] readonly Text txtSpectatorNum = null!;
    [Bind] readonly Node nodeDiamond = null!;
    [Bind("nodeDiamond/btn_add")] readonly Button btnAddDiamond = null!;
    [Bind("nodeDiamond/text")] readonly Text txtDiamond = null!;
    [Bind] readonly Toggle toggleEmoji = null!;
    [Bind] readonly Toggle toggleMsg = null!;
    [Bind] readonly Text txtRoomId = null!;
    [Bind] readonly Node nodeAct = null!;
    [Bind("nodeAct")] readonly Button btnAct = null!;
    [Bind] readonly Text txtAct = null!;
    [Bind] readonly RawImage actImage = null!;
    [Bind] readonly Node nodeActTip = null!;
    [Bind("nodeActTip/Text")] readonly Text txtActTip = null!;
    [Bind] readonly Node earlyTip = null!;
    [Bind("earlyTip/Text")] readonly Text txtEarlyTip = null!;
    [Bind("earlyTip/collect")] readonly Button btnCollect = null!;
    [Bind] readonly Node newFuncTip = null!;

    int m_actNum;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnCreated()
    {
        Bind(btnSetting, OnSetDown);
        Bind(btnBet, OnRewardDown);
        Bind(btnSpectator, OnSpectatorDown);
        Bind(btnAddDiamond, OnClickShop);
        Bind(btnAct, () => WindowMotion.Show(nodeActTip, !WindowMotion.IsShown(nodeActTip) && txtActTip.Content.Length > 0));
        Bind(btnCollect, LeaveTable.TakePrize);
        Bind(toggleEmoji, OnEmojiDown);
        Bind(toggleMsg, OnMsgDown);
        btnSpectator.Node.SetActive(Game.RoomInfo.MatchType != MatchType.PRIVATE);
        foreach (var players in (Node[])[toggleEmoji.Node, toggleMsg.Node, nodeDiamond])
            players.SetActive(!Game.IsWatching);
    }

    protected override void OnStarted()
    {
        UpdateSpectators();
        UpdateRoomId();
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnUpdateSpectators, UpdateSpectators);
        Hear(EventManager.Inst.moneyChanged, OnMoneyChange);
        Hear(EventManager.Inst.PelmarStartSelectColor, OnPelmarStartSelectColor);
        Hear(EventEnum.NewFuncTip, NewFuncTip);
        Hear<FlushActivityPropResponse>(EventEnum.PelmarFlushActivityProps, UpdateActivityProp);
        Hear(EventEnum.PelmarFakeAddActivityProp, FakeAddNum);
        Hear<string>(EventEnum.TOUCH_ANY_UI, _ => WindowMotion.Show(nodeActTip, WindowMotion.IsShown(nodeActTip) && Pointer.Selected == btnAct.Node));
        Hear<ActivityPropConfigResponse>(MessageTypeV2.ActivityPropConfigCmd, _ => ExplainActivity());
        Hear<QuickEnterRoomResponse>(EventEnum.PelmarQuickStart, OnPelmarQuickStartRes);
        Hear<int, int>(EventEnum.UpdatePelmarWinStatus, SetWinStatus);
        Hear<GameResults>(EventEnum.PelmarGameResult, _ => WindowMotion.Show(earlyTip, false));
        Hear(EventEnum.PelmarEmojiClose, () => toggleEmoji.SetWithoutEvent(false));
        Hear(EventEnum.PelmarMsgClose, () => toggleMsg.SetWithoutEvent(false));
        OnMoneyChange(0, PlayerData.Inst.diamond);
        earlyTip.SetActive(false);
    }

    // What the room is like

    void OnPelmarStartSelectColor(GamePlayerColorSelectResponse res) => UpdateRoomId();

    void OnPelmarQuickStartRes(QuickEnterRoomResponse res)
    {
        UpdateRoomId();
        UpdateSpectators();
    }

    void UpdateRoomId()
    {
        // A race shows its rounds there.
        txtRoomId.Content = Game is { TableNumber: > 0 and var number, RoomInfo.roomType: not RoomType.Gank } ? TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_table_room"), number) : "";
    }

    void UpdateSpectators()
    {
        if (Game.GameState != GameState.Playing)
            return;
        var watching = Game.InSitePlayers.Values.Count(static player => player.SitId == LDConfig.InvaildSitId);
        txtSpectatorNum.Content = watching.ToString(CultureInfo.InvariantCulture);
        btnSpectator.Node.SetActive(watching > 0 || Game.RoomInfo.MatchType != MatchType.PRIVATE);
    }

    void OnMoneyChange(long gold, long diamond) => txtDiamond.Content = RollingMoney.Write(diamond);

    // The buttons

    void OnSetDown()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDSetting);
        HideTip();
        TrackEventManager.TagClickGame("intogame_setting_click", "100025");
    }

    void OnRewardDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDRoomInfo);
        HideTip();
        TrackEventManager.TagClickGame("intogame_rank_click", "100030");
    }

    void OnSpectatorDown()
    {
        UpdateSpectators();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISpectator);
        TrackEventManager.TagClickGame("intogame_spectator_click", "100031", "btn_content", txtSpectatorNum.Content);
    }

    static void OnClickShop()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        TrackEventManager.TagClickGame("intogame_diamond_click", "100032", "btn_content", PlayerData.Inst.diamond.ToString(CultureInfo.InvariantCulture));
    }

    void OnEmojiDown(bool on)
    {
        Switch(toggleEmoji, on, UIDataMgr.UILDQuickChat, toggleMsg, UIDataMgr.UILDMsg);
        TrackEventManager.TagClickGame("intogame_quick_message_click", "100033");
    }

    void OnMsgDown(bool on)
    {
        Switch(toggleMsg, on, UIDataMgr.UILDMsg, toggleEmoji, UIDataMgr.UILDQuickChat);
        TrackEventManager.TagClickGame("intogame_message_box_click", "100034");
    }

    /// <summary>Only one of the two windows is open at a time.</summary>
    static void Switch(Toggle toggle, bool on, UIOpening opening, Toggle other, UIData otherWindow)
    {
        var window = opening.Data;
        if (!on)
        {
            UIManager.Inst.CloseUIForms(window);
            return;
        }
        other.IsOn = false;
        UIManager.Inst.CloseUIForms(otherWindow);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        EventManager.Invoke(EventEnum.OpenUndoInfo, false);
        UIManager.Inst.ShowUIForms(opening);
        // It may have been about to go.
        toggle.SetWithoutEvent(true);
    }

    // Who has finished first or second can go, or stay and look on

    void SetWinStatus(int seat, int place)
    {
        if (seat != LDConfig.MyselfSitId || Game.IsWatching || Game.RoomInfo.MatchType != MatchType.PUBLIC || place is not (1 or 2) || Game.RoomInfo.playerNum <= 2)
            return;
        txtEarlyTip.Content = LocalizationManager.GetLocalizationToastData($"ids_toast_earlyleave{place}");
        // It lies over the dice, and leads away from the table.
        btnCollect.About = place;
        WindowMotion.Show(earlyTip, true);
    }

    // Things to collect during an event

    void UpdateActivityProp(FlushActivityPropResponse res)
    {
        if (Game.IsWatching || string.IsNullOrEmpty(Game.ActivityDropUrl))
            return;
        nodeAct.SetActive(true);
        ShowActivity(res.numAll);
        actImage.LoadUrl(Game.ActivityDropUrl);
        // Whoever came here without choosing a table hasn't heard of them yet.
        if (!ExplainActivity())
            HallNet.Inst.AskV2(MessageTypeV2.ActivityPropConfigCmd, new ActivityPropConfigRequest());
    }

    bool ExplainActivity()
    {
        txtActTip.Content = LdActivityLogic.GetActivityPropTips(LdActivityLogic.Inst.GetActivityPropConfigByPropID(Game.ActivityDropPropId));
        return txtActTip.Content.Length > 0;
    }

    /// <summary>What was just picked up counts before the server says so.</summary>
    void FakeAddNum() => ShowActivity(m_actNum + 1);

    void ShowActivity(int count)
    {
        m_actNum = count;
        txtAct.Content = "X" + KestroHelper.OptimizeMoney(count);
    }

    // Rooms without blockades say so once

    void NewFuncTip()
    {
        if (!Game.RoomInfo.IsVipMode || !Game.RoomInfo.IgnoreBlock || PlayerPrefsUtil.GetBoolWithID(PPDefine.ShowRuleTip, false, ""))
            return;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.ShowRuleTip, true, "");
        WindowMotion.ShowFor(NewRuleTime, newFuncTip);
    }

    void HideTip() => WindowMotion.Show(newFuncTip, false);
}
