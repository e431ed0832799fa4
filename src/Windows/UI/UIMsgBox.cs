using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The general box for questions and notes.</summary>
public class UIMsgBox : PopupUIBase, IOpensWith<MsgBoxInfo>
{
    const float SingleWidth = 440;
    const float MultipleWidth = 340;

    [Bind("node_button/btn_ok")] protected Button btnOK = null!;
    [Bind("node_button/btn_cancel")] protected Button btnCancel = null!;
    [Bind("btn_exit")] protected Button btnExit = null!;
    [Bind("txt_title")] protected Text txtTitle = null!;
    [Bind("txt_content")] protected Text? txtLang = null;
    [Bind("txt_content_pro")] protected Text? txtLangPro = null;
    [Bind("btn_ok/Text")] protected Text txtOK = null!;
    [Bind("btn_cancel/Text")] protected Text txtCancel = null!;
    [Bind("DontPromptAgain")] protected Node nodePromp = null!;
    [Bind("DontPromptAgain/Toggle")] protected Toggle togglePromp = null!;
    [Bind("DontPromptAgain/Text")] protected Text txt_dont_ask = null!;

    [Bind("Picture")] readonly Image pictureImage = null!;

    /// <summary>The picture above the text, and the one that only a note with one button shows.</summary>
    [Bind] readonly string picture = "";
    [Bind] readonly string notePicture = "";
    [Bind] readonly float pictureWidth = 120;
    [Bind] readonly string okStyle = "";

    protected MsgBoxInfo? data;
    string usualDontAsk = "";
    string usualStyle = "";

    protected override void InitComponent()
    {
        base.InitComponent();
        usualDontAsk = txt_dont_ask.Key;
        usualStyle = okStyle.Length > 0 ? okStyle : btnOK.GetComponent<Image>()!.Style;
        Bind(btnOK, OnClickOK);
        Bind(btnCancel, OnClickCancel);
        Bind(btnExit, OnClickExit);
    }

    public void Display(MsgBoxInfo arg)
    {
        data = arg;
        InitStyle(arg);
    }

    protected virtual void InitStyle(MsgBoxInfo info)
    {
        btnOK.BeginWith(info);
        btnCancel.BeginWith(info);
        btnOK.GetComponent<Image>()!.Style = MsgBoxInfo.IsLoss(info.TextOK) ? "btn red" : usualStyle;
        txtTitle.Content = LocalizationManager.GetLocalizationData(info.TextTitle);
        // A note with nothing else to say has nothing to confirm.
        txtOK.Content = ButtonText(info is { MsgBoxType: MsgBoxType.OK, TextOK: "confirm" } ? "gotit" : info.TextOK, info.OKValueFrom);
        txtCancel.Content = ButtonText(info.TextCancel, info.CancelValueFrom);

        var content = TextFormat.Fill(ContentText(info), info.Params);
        txtLang?.Content = content;
        txtLangPro?.Content = content;

        ShowPicture(Pictures.Load(info.MsgBoxType == MsgBoxType.OK && notePicture.Length > 0 ? notePicture : picture));

        nodePromp.SetActive(info.FunckNotPromp != null);
        togglePromp.SetWithoutEvent(false);
        txt_dont_ask.Key = info.DontAskValue.Length > 0 ? info.DontAskValue : usualDontAsk;

        var type = info.MsgBoxType;
        ShowButton(btnOK, type is MsgBoxType.OK_CANCEL or MsgBoxType.OK or MsgBoxType.NEVER_CLOSE, type is MsgBoxType.OK or MsgBoxType.NEVER_CLOSE);
        btnOK.Node.GetOrAddComponent<KeyTap>().Enabled = info.IsNote;
        ShowButton(btnCancel, type is MsgBoxType.OK_CANCEL or MsgBoxType.CANCEL, type == MsgBoxType.CANCEL);
    }

    protected void ShowPicture(Sprite? sprite)
    {
        pictureImage.Sprite = sprite;
        pictureImage.Node.SetActive(sprite != null);
        if (sprite != null)
            pictureImage.Node.Size = new Vector2(pictureWidth, pictureWidth * sprite.Height / sprite.Width);
    }

    static string ButtonText(string text, MsgValueFrom from) => from == MsgValueFrom.Normal ? LocalizationManager.GetLocalizationData(text) : text;

    static string ContentText(MsgBoxInfo info) => info.MsgValueFrom switch
    {
        MsgValueFrom.Error => LocalizationManager.GetErrorData(info.TextValue, out _),
        MsgValueFrom.SocketError => LocalizationManager.GetSocketError(info.TextValue, out _),
        MsgValueFrom.RoomSocketError => LocalizationManager.GetRoomSocketError(info.TextValue, out _),
        MsgValueFrom.Toast => LocalizationManager.GetLocalizationToastData(info.TextValue),
        MsgValueFrom.Normal => LocalizationManager.GetLocalizationData(info.TextValue),
        _ => info.TextValue,
    };

    static void ShowButton(Button button, bool shown, bool isOnly)
    {
        button.Node.SetActive(shown);
        button.Node.Size = button.Node.Size with { X = isOnly ? SingleWidth : MultipleWidth };
    }

    // What an answer starts may open this box again, so the request and the tick are taken first.

    protected virtual void OnClickOK()
    {
        var (asked, dontAsk) = (data, togglePromp.IsOn);
        asked?.FunckBeforeOK?.Invoke();
        if (asked?.MsgBoxType != MsgBoxType.NEVER_CLOSE)
            CloseUIForm();
        asked?.FuncOK?.Invoke();
        asked?.FunckNotPromp?.Invoke(dontAsk);
    }

    protected virtual void OnClickCancel()
    {
        var asked = data;
        if (asked?.MsgBoxType == MsgBoxType.NEVER_CLOSE)
            return;
        asked?.FunckBeforeCancel?.Invoke();
        CloseUIForm();
        asked?.FuncCancel?.Invoke();
    }

    protected virtual void OnClickExit()
    {
        var asked = data;
        if (asked?.MsgBoxType == MsgBoxType.NEVER_CLOSE)
            return;
        CloseUIForm();
        // A note has one way on, whichever button takes it.
        var next = asked?.FuncClose ?? (asked?.IsNote == true ? asked.FuncOK : null);
        next?.Invoke();
    }
}

/// <summary>The same box over everything else.</summary>
public class UIMsgBoxTopest : UIMsgBox
{
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);
}
