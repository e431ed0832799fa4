using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A box in which the player writes something about himself anew.</summary>
public abstract class WordsEdit : ProfileBox
{
    [Bind] readonly EmojiText.EM_EmojiInputFiled InputField = null!;
    [Bind] readonly Text txt_character_num = null!;

    protected abstract int Limit { get; }

    protected abstract string Known { get; }

    protected virtual bool SaysEnough(string text) => true;

    protected abstract void Send(string text);

    protected override bool IsChanged => InputField.InputFieldText is var text && text != Known && SaysEnough(text);

    protected override void InitComponent()
    {
        base.InitComponent();
        InputField.RegisterChangeAction(OnChanged);
        InputField.GetComponent<InputField>()!.SubmitWith(SaveButton);
    }

    protected override void UpdateInfo()
    {
        InputField.SetInputText(Known);
        OnChanged(Known);
        InputField.GetComponent<InputField>()!.Focus();
    }

    void OnChanged(string text)
    {
        var length = Math.Min(KestroHelper.GetEmojiTextLength(text), Limit);
        var count = string.Create(CultureInfo.InvariantCulture, $"{length}/{Limit}");
        txt_character_num.Content = length < Limit ? count : $"<color=#c1362b>{count}</color>";
        OfferToSave();
    }

    protected override void Save()
    {
        var text = InputField.InputFieldText;
        if (SentiChecker.Inst.CheckUserSenti(text))
            UIManager.Inst.MakeSpecifyToast("ids_toast_haveSenti");
        else
            Send(text);
    }
}

/// <summary>Another name. Where a name stays for a while, the player is told before.</summary>
public sealed class UINameEdit : WordsEdit
{
    public const int Longest = 16;

    long before;

    protected override int Limit => Longest;

    protected override string Known => PlayerData.Inst.name;

    protected override bool SaysEnough(string text) => !string.IsNullOrWhiteSpace(text);

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.EditPlayerResult, OnAnswer);
    }

    protected override void Send(string text)
    {
        var own = PlayerData.Inst;
        before = own.NextEditNameTime;
        if (own.EditNameCd < 1)
        {
            Rename(text);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UITripleMsgBoxWarn, new MsgBoxInfo
        {
            TextValue = "ids_toast_name_edit_cd",
            MsgValueFrom = MsgValueFrom.Toast,
            Params = [TimeHelper.TimeSpan(own.EditNameCd, true, true, "").ToLower(CultureInfo.CurrentCulture)],
            FuncOK = () =>
            {
                own.NextEditNameTime = TimeHelper.ServerMilliseconds + own.EditNameCd;
                Rename(text);
            },
        });
    }

    void Rename(string text)
    {
        Wait();
        HallNet.Inst.SendPlayerSet(text);
    }

    /// <summary>Who was refused can try again at once, and the server knows how long the new name stays.</summary>
    void OnAnswer(bool isSuccess)
    {
        if (isSuccess)
            LoginHttpRequest.Inst.RequestProfileInfo();
        else
            PlayerData.Inst.NextEditNameTime = before;
    }
}

/// <summary>A few words about oneself, or none any more.</summary>
public sealed class UISignatureEdit : WordsEdit
{
    protected override int Limit => 140;

    protected override string Known => PlayerData.Inst.Signature;

    protected override void Send(string text)
    {
        Wait();
        HallNet.Inst.SendPlayerSet("", signature: text.Trim());
    }
}
