using System.Globalization;
using Game.Hall.PlayerInfo;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the player tells about himself, and the way to change each of it.</summary>
public sealed class UIEditPlayerInfo : PopupUIBase
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button btnHead = null!;
    [Bind] readonly Button btnNameEdit = null!;
    [Bind("btnNameEdit/name")] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Button btnIDCopy = null!;
    [Bind("btnIDCopy/value")] readonly Text txtPlayerId = null!;
    [Bind] readonly Button btnSexEdit = null!;
    [Bind("btnSexEdit/value")] readonly Text txtGender = null!;
    [Bind("btnSexEdit/sign")] readonly Image genderSign = null!;
    [Bind("btnSexEdit/sign/picture")] readonly Image genderPicture = null!;
    [Bind] readonly Button btnConstellationEdit = null!;
    [Bind("btnConstellationEdit/value")] readonly Text txtConstellation = null!;
    [Bind("btnConstellationEdit/icon")] readonly Image imgConstellation = null!;
    [Bind] readonly Button btnNationEdit = null!;
    [Bind("btnNationEdit/value")] readonly Text txtNation = null!;
    [Bind("btnNationEdit/icon")] readonly Image imgNation = null!;
    [Bind] readonly Button btnSignatureEdit = null!;
    [Bind] readonly EmojiText.EmojiText txtSignature = null!;

    protected override void InitComponent()
    {
        Bind(btnHead, OnHeadDown);
        Bind(btnNameEdit, OnNameDown);
        Bind(btnIDCopy, CopyId);
        Bind(btnSexEdit, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISexEdit));
        Bind(btnConstellationEdit, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIConstellationEdit));
        Bind(btnNationEdit, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICountryEdit));
        Bind(btnSignatureEdit, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISignatureEdit));
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.nameChanged, OnWords);
        Hear(events.SignatureChange, OnWords);
        Hear(events.genderChanged, OnNumber);
        Hear(events.ConstellationChange, OnSign);
        Hear(events.areaCodeChanged, OnCountry);
    }

    protected override void Ask() => LoginHttpRequest.Inst.RequestProfileInfo();

    protected override void UpdateInfo() => Show();

    void Show()
    {
        var own = PlayerData.Inst;
        head.ShowMe();
        txtName.OptimizeName(SentiChecker.Inst.ReplaceChatSenti(own.name), UINameEdit.Longest);
        txtPlayerId.Content = own.m_prettyID.ToString(CultureInfo.InvariantCulture);
        GenderSign.ShowOwn(genderSign, genderPicture, txtGender, own.GenderValue);
        if (StarSigns.Find(own.ConstellationType) is { } sign)
            txtConstellation.Key = sign.Name;
        imgConstellation.Sprite = StarSigns.PictureOf(own.ConstellationType);
        txtNation.Content = own.Country?.LocalizeName ?? "";
        AssetLoader.GetCountryPic(own.Country?.flagUrl, imgNation);
        txtSignature.Content = own.Signature.Length > 0 ? SentiChecker.Inst.ReplaceChatSenti(own.Signature) : LocalizationManager.GetLocalizationData("edit_signature_empty");
    }

    void OnWords(string changed) => Show();

    void OnNumber(int changed) => Show();

    void OnSign(ConstellationType changed) => Show();

    void OnCountry(NationalityModel changed) => Show();

    internal static void OnHeadDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TrackEventManager.TagClick("battle_Info", "battle_Info_avatar_click", "100500");
    }

    /// <summary>A name stays for a while.</summary>
    internal static void OnNameDown()
    {
        var next = PlayerData.Inst.NextEditNameTime;
        if (next < TimeHelper.ServerMilliseconds)
            UIManager.Inst.ShowUIForms(UIDataMgr.UINameEdit);
        else
            UIManager.Inst.ToastByID("ids_toast_name_edit_duration_cd", ToastDelayType.MiddleDelay, TimeHelper.Timebackward(next, true, true, ""));
    }

    internal static void CopyId()
    {
        Clipboard.Text = PlayerData.Inst.m_prettyID.ToString(CultureInfo.InvariantCulture);
        UIManager.Inst.ToastByID("ids_toast_id_copy_success", ToastDelayType.ShortDelay);
    }
}
