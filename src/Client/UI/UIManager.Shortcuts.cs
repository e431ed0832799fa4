using System.Collections.Frozen;
using System.Globalization;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

// Toasts, waiting overlays and questions in one call.
public sealed partial class UIManager
{
    /// <summary>Refusals without a word to the player.</summary>
    public static readonly FrozenSet<int> silentErrors =
    [
        0, ErrorCodeDefine.RefreshTokenError, ErrorCodeDefine.PrizeQuizNotHasResult, ErrorCodeDefine.IapDuplicate,
        ErrorCodeDefine.IapNotFinish, ErrorCodeDefine.NoToast,
        // Whoever asked shows what has changed.
        ErrorCodeDefine.PassHasChanged, ErrorCodeDefine.HelpersGone, ErrorCodeDefine.NumberFree,
    ];

    Toast? m_toast;
    NoticeController? m_noticeController;
    UITopNotice? topNotice;

    // Toasts

    public void MakeToast(string? str, ToastDelayType type = ToastDelayType.ShortDelay, string str2 = "")
    {
        if (string.IsNullOrEmpty(str))
            return;
        m_toast = m_toast.Alive() ?? SceneNodeAgent.Instantiate<Toast>(Layer(UIFormType.TopPopUp), AssetDefine.ToastBlueprint, Node);
        if (m_toast == null)
            return;
        m_toast.Node.SetAsLastSibling();
        m_toast.Node.SetActive(true);
        m_toast.MakeToast(str, str2, type);
    }

    public void MakeToast(Common.CustomToast custtomToast, ToastDelayType type = ToastDelayType.ShortDelay) => MakeToast(custtomToast.Content, type);

    public void ToastByID(string id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetLocalizationToastData(id), param), type);

    public void MakeSpecifyToast(string toast_key, ToastDelayType type = ToastDelayType.ShortDelay) => ToastByID(toast_key, type);

    /// <summary>The text of a result code of the web services. Some codes are no news to the player.</summary>
    public void ToastErrorByID(int id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param)
    {
        if (!silentErrors.Contains(id) && ServerFault.IsToBeTold(id))
            ToastErrorByID(Decimal(id), type, param);
    }

    /// <summary>The general text, which some codes ask for by its own, says the code.</summary>
    public void ToastErrorByID(string id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetErrorData(id, out _), param.Length > 0 ? param : [id]), type);

    /// <summary>The text of a result code of the hall or the board game.</summary>
    public void ToastSocketError(int key, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param)
    {
        if (key is not (0 or (int)GameHall.ErrorCode.Blank))
            MakeToast(TextFormat.Fill(LocalizationManager.GetSocketError(Decimal(key), out _), param), type);
    }

    public void ToastSocketError(Common.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    public void ToastSocketError(GameHall.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    public void ToastRoomError(Common.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    /// <summary>The text of a result code of the chat rooms.</summary>
    public void ToastRoomError(int code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetRoomSocketError(Decimal(code), out _), param), type);

    static readonly UIData[] tables = [UIDataMgr.UILudo, UIDataMgr.UIBingo, UIDataMgr.UIGambling];

    /// <summary>Whoever talks from a table would lose his game by going elsewhere. Then he is told that he still plays.</summary>
    public bool StaysAtTable()
    {
        const int StillPlays = 20001;
        var hasNothingToLose = LDGameManager.Inst.IsWatching || ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss);
        if (hasNothingToLose || !Array.Exists(tables, table => ExistUI(table) || IsCovered(table)))
            return false;
        ToastSocketError(StillPlays);
        return true;
    }

    bool IsAt(UIData table) => ExistUI(table) || IsCovered(table);

    /// <summary>
    /// Whoever waits with friends for a game, also behind another page, would not find back to them from the hall. Then he is told that he sits at a table. A team ends with the
    /// line, of which its page hears only when it is seen again.
    /// </summary>
    public bool StaysWithFriends()
    {
        if (!IsAt(UIDataMgr.UIPrivateMatching) && !(IsAt(UIDataMgr.UITeamReady) && GameData.Inst.Team != null))
            return false;
        ToastByID("ids_toast_viproom4");
        return true;
    }

    /// <summary>The answer of a control whose feature is still to come.</summary>
    public void NotOpenYet() => ToastByID("not_open_yet");

    /// <summary>Whether a window or page is there to be shown.</summary>
    public static bool HasTemplate(UIData data) => Templates.Exists(data.path);

    static string Decimal(int code) => code.ToString(CultureInfo.InvariantCulture);

    // Notices along the upper edge

    /// <summary>News for everybody who reads this language.</summary>
    public void ShowSystemNotice(string msg, int languageId)
    {
        m_noticeController = m_noticeController.Alive() ?? SceneNodeAgent.Instantiate<NoticeController>(Layer(UIFormType.TopFixed), AssetDefine.SystemNoticeBlueprint, Node);
        m_noticeController?.AddMessage(msg, languageId);
    }

    public void StopSystemNotice() => m_noticeController.Alive()?.StopPlayNotice();

    public void ShowTopNotice(TopNoticeData data)
    {
        topNotice = topNotice.Alive() ?? SceneNodeAgent.Instantiate<UITopNotice>(Layer(UIFormType.TopFixed), AssetDefine.TopNotice, Node);
        topNotice?.AddMessage(data);
    }

    public void HideTopNotice() => topNotice.Alive()?.HideImmediately();

    /// <summary>With all that still waits to be told.</summary>
    public void DropTopNotices() => topNotice.Alive()?.Node.Destroy();

    // Waiting

    /// <summary>Covers the screen until <see cref="HideBigLoading"/>, or until the time is over.</summary>
    public void ShowBigLoading(int time = 0, bool isMaskOn = true, string des = "ids_toast_loading", Action? timeout = null)
    {
        if (!ExistUI(UIDataMgr.UILoading))
            ShowUIForms(UIDataMgr.UILoading, new ReconnectData(ReconenctMode.LoadingMode, time == 0 ? 60 : time, des, isMaskOn, timeout));
    }

    public void HideBigLoading() => CloseUIForms(UIDataMgr.UILoading);

    public void ShowShopLoading()
    {
        ShowUIForms(UIDataMgr.UIShopLoading);
        EventManager.Inst.ShowShopLoading.Invoke();
    }

    public void HideShopLoading()
    {
        CloseUIForms(UIDataMgr.UIShopLoading);
        EventManager.Inst.HideShopLoading.Invoke();
    }

    // Questions

    /// <summary>A question in the general box.</summary>
    public void ShowMsgBox(MsgBoxInfo info) => ShowUIForms(UIDataMgr.UIMsgBox, info);

    /// <summary>The choice dialog. The information and the buttons are text ids.</summary>
    public void ShowUISpecifySelect(SelectType type, ReturnType returnType, string info, Action? confrimFunc, Action? cancelFunc,
        string confrimTxt, string cancelTxt, string gotTxt, SelectMoneyType moneyType = SelectMoneyType.NULL, string money = "")
    {
        // The servers may have moved.
        if (info == "ids_toast_noNetError")
            LoginHttpRequest.Inst.RequestGatewayUrl();
        var text = LocalizationManager.GetLocalizationToastData(info);
        ShowUIForms(UIDataMgr.UISelect, new SelectInfo(returnType, type, text, confrimFunc, cancelFunc, confrimTxt, cancelTxt, gotTxt, moneyType, money));
    }

    /// <summary>The player waits for a line that is broken, or is asked whether he wants to.</summary>
    public bool AwaitsLine => ExistUIs(UIDataMgr.UIReconnect, UIDataMgr.UIReconnectBox);

    /// <summary>Lies over the page for a while. Whoever has waited in vain tries once more, or has had enough.</summary>
    public void AwaitLine(Action leave)
    {
        const int firstTry = 30, secondTry = 10;
        Wait(firstTry);

        void Wait(int seconds) => ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, () =>
        {
            CloseUIForms(UIDataMgr.UIReconnect);
            ReconnectBox(() => Wait(secondTry), leave);
        }));
    }

    /// <summary>The line is back, or nobody needs it any more.</summary>
    public void EndAwaitingLine()
    {
        CloseUIForms(UIDataMgr.UIReconnect);
        CloseUIForms(UIDataMgr.UIReconnectBox);
    }

    /// <summary>Asks whether to try once more to reach a server.</summary>
    public void ReconnectBox(Action? ok, Action? cancel, string question = "ids_toast_reconnectServer")
    {
        if (ExistUI(UIDataMgr.UISelect))
            CloseUIForms(UIDataMgr.UISelect);
        ShowUIForms(UIDataMgr.UIReconnectBox, new MsgBoxInfo
        {
            TextValue = question,
            MsgValueFrom = MsgValueFrom.Toast,
            TextOK = "connect",
            TextCancel = "exit",
            FuncOK = ok,
            FuncCancel = cancel,
        });
    }

    /// <summary>The medals of a player. One's own can be worn, and from the ranking there is no way to the ranking.</summary>
    public void ShowUIMedal(int playerId, bool fromMedalRank)
    {
        var isMine = playerId == PlayerData.Inst.id;
        var window = fromMedalRank
            ? isMine ? UIDataMgr.UIMedalMyselfWithOutRank : UIDataMgr.UIMedalWithOutRank
            : isMine ? UIDataMgr.UIMedalMyselfWithRank : UIDataMgr.UIMedal;
        ShowUIForms(window, new UIMedalParam(playerId, fromMedalRank));
    }

    /// <summary>What the first purchase brings on top.</summary>
    public void ShowFirstChargeReward(Action? clickOK) => ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
    {
        titleType = GetObjectTitle.Congratulations,
        content = "shop_first_purchase",
        btnNameOK = "result_collect",
        items =
        [
            new GetObjectItem { assetType = LocalAssetType.Coin, num = GameDefine.firstCoinReward },
            new GetObjectItem { assetType = LocalAssetType.Diamond, num = GameDefine.firstDiaReward },
        ],
        ButtonOK = clickOK,
    });

    /// <summary>Tells that money runs short, and leads to the shop. For coins there is one quick offer.</summary>
    public void AskToStore(MoneyType type, Action? afterJumpToStore = null)
    {
        var isGold = type == MoneyType.GOLD;
        if (isGold && StoreLogic.Inst.QuickBuyItem != null)
        {
            ShowUIForms(UIDataMgr.UIQuickBuy, afterJumpToStore);
            return;
        }
        var page = isGold ? "Insufficient_gold_page" : "Insufficient_diamonds_page";
        var button = isGold ? "100508" : "100509";
        ShowUIForms(UIDataMgr.UITripleMsgBox, new MsgBoxInfo
        {
            TextTitle = "ids_ui_note",
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = isGold ? "ids_toast_cr_lackgold" : "ids_toast_cr_lackdia",
            FuncOK = () =>
            {
                GoToStore(type);
                afterJumpToStore?.Invoke();
                TrackEventManager.TagClick(page, page + "_click", button, "type", "1");
            },
            FuncCancel = () => TrackEventManager.TagClick(page, page + "_click", button, "type", "0"),
            FuncClose = () => TrackEventManager.TagClick("gift_shop", "gift_recharge_close_click", "100586"),
        });
        if (isGold)
            TrackEventManager.TagExpo("3000047", "Insufficient_gold_show_expo", page);
        else if (type == MoneyType.DIAMOND)
            TrackEventManager.TagExpo("3000048", "Insufficient_diamonds_show_expo", page);
    }

    /// <summary>A page closes the boxes before it, so the game of a room that leads here is opened anew afterwards.</summary>
    public void GoToStore(MoneyType type)
    {
        UIData[] games = [UIDataMgr.UIGuessedNumber, UIDataMgr.UIRoomBingoLottery, UIDataMgr.UITruthOrDare];
        if (ExistUI(UIDataMgr.UIStoreNew))
            EventManager.Invoke(EventEnum.StoreSelectTab, new StoreParam(type));
        else
            ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(type)
            {
                CloseAction = Array.Find(games, ExistUI) is { } game ? ChatRoom.RoomLogic.Inst.LogicData.WhileHere(() => ShowUIForms(game)) : null,
            });
    }
}

/// <summary>Whose medals to show, and whether the ranking has asked for them.</summary>
public sealed record UIMedalParam(int playerId, bool fromMedalRank);
