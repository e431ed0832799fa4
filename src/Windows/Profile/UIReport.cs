using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Tells those who run the game what another player has done, with a picture if there is one.</summary>
public sealed class UIReport : PopupUIBase, IOpensWith<ReportData>
{
    const int LongestText = 120, SourceUser = 2, AlreadyKnown = 110001;

    [Bind] readonly EmojiText.EmojiText title = null!;
    [Bind("SizeRect/type")] readonly Node reportNode = null!;
    [Bind("SizeRect/submit")] readonly Button submit = null!;
    [Bind("SizeRect/screenshot/photo")] readonly Button imageBtn = null!;
    [Bind("SizeRect/screenshot/showimg")] readonly Image showImag = null!;
    [Bind("SizeRect/screenshot/Delet")] readonly Button delet = null!;
    [Bind("SizeRect/desc/input")] readonly InputField input = null!;
    [Bind("SizeRect/desc/countlimit")] readonly Text limit = null!;
    [Bind] readonly Node UNFAIRGAME = null!;
    [Bind] readonly UnfairGameItem membersItem = null!;

    readonly Dictionary<ReportType, ReportItemWidget> reportMap = [];
    long toID;
    ReportModule reportModule = ReportModule.GAME;
    ReportType? currentType;
    ReportPicture picture = null!;
    bool showPlayer, isSending;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void InitComponent()
    {
        foreach (var reason in reportNode.GetComponentsInChildren<ReportItemWidget>(true))
        {
            reportMap[reason.reportType] = reason;
            Bind(reason.toggle, on => OnReason(reason.reportType, on));
        }
        Bind(submit, OnSubmitDown);
        picture = new ReportPicture(imageBtn, showImag, delet);
        input.onChanged.Add(OnTextChanged);
    }

    protected override void RegisterEvents() => Hear<string>(VornaSwaggerProtocal.SendReport + "Error", OnRefused);

    public void SetInfo(long id) => toID = id;

    public void Display(ReportData data)
    {
        (toID, reportModule) = (data.toId, data.toModule);
        var name = data.Name.Length > 0 ? data.Name : Game.GetPlayerSitInfo((int)toID)?.ShowInfo?.fPlayerInfo?.nikeName ?? "";
        title.Content = name.Length > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("report_player"), name) : LocalizationManager.GetLocalizationData("report");
        showPlayer = reportModule == ReportModule.GAME && UIManager.Inst.ExistUI(UIDataMgr.UILudo) && Game.RoomInfo.playerNum > 2 && !Game.IsWatching;
        UNFAIRGAME.SetActive(showPlayer);
        membersItem.Node.SetActive(false);
        if (showPlayer)
            membersItem.SetMembers();
    }

    protected override void UpdateInfo()
    {
        (currentType, isSending) = (null, false);
        foreach (var reason in reportMap.Values)
            reason.toggle.SetWithoutEvent(false);
        input.SetWithoutEvent("");
        OnTextChanged("");
        picture.Clear();
    }

    void OnReason(ReportType type, bool on)
    {
        if (!on)
            return;
        currentType = type;
        membersItem.Node.SetActive(showPlayer && type == ReportType.UNFAIRGAME);
        ShowSubmit();
    }

    void OnTextChanged(string text)
    {
        var length = Math.Min(KestroHelper.GetEmojiTextLength(text), LongestText);
        limit.Content = string.Create(CultureInfo.InvariantCulture, $"{length}/{LongestText}");
        ShowSubmit();
    }

    /// <summary>Nobody accuses somebody of what he hasn't chosen himself.</summary>
    void ShowSubmit() => submit.Interactable = currentType != null && !string.IsNullOrWhiteSpace(input.Content);

    // Sending

    void OnSubmitDown()
    {
        if (currentType is not { } reason)
            return;
        if (UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            GameNet.Inst.SendPlayerReport((int)toID);
        var isUnfair = reason == ReportType.UNFAIRGAME;
        isSending = true;
        UIManager.Inst.ShowBigLoading(3, des: "ids_toast_moment");
        PlazaHttpRequest.Inst.SendReport(new ReportParamModel
        {
            source = SourceUser,
            sourceId = toID,
            type = (int)reason + 1,
            content = input.Content,
            accountId = PlayerData.Inst.id,
            moudle = (int)reportModule,
            region = LanguageManager.Inst.LangID,
            roomId = isUnfair ? Game.RoomInfo.roomId : 0,
            userList = isUnfair ? membersItem.GetChooseMember() : null,
        }, picture.Path, Thank);
    }

    /// <summary>By now he can be writing about somebody else.</summary>
    void Thank()
    {
        if (!isSending || IsDestroyed)
            return;
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.ToastByID("ids_toast_Reportedsuccessfully", ToastDelayType.ShortDelay);
        CloseUIForm();
    }

    /// <summary>What was written stays, and can be sent again.</summary>
    void OnRefused(string code)
    {
        if (code == AlreadyKnown.ToString(CultureInfo.InvariantCulture))
            Thank();
        else
            UIManager.Inst.HideBigLoading();
    }
}
