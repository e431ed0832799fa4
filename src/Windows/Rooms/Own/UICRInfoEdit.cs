using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Writes the name or the notice of the own room anew. Only a real change can be saved.</summary>
public sealed class UICRInfoEdit : PopupUIBase, IOpensWith<CRInfoPanelType>
{
    const int NAME_CHARATER_NUM_MAX = 24, ACC_CHARATER_NUM_MAX = 1000, NotAllowed = 10013;
    const float BesideName = -132, UnderNotice = -330;

    [Bind("NAME")] readonly EmojiText.EM_EmojiInputFiled nameField = null!;
    [Bind("ACC")] readonly EmojiText.EM_EmojiInputFiled noticeField = null!;
    [Bind] readonly Button btnSave = null!;
    [Bind("Title")] readonly Text m_title = null!;
    [Bind] readonly Text txtCharacterNum = null!;

    CRInfoPanelType m_pType;
    string orignalString = "";

    static RoomData Room => RoomLogic.Inst.LogicData;

    bool IsName => m_pType == CRInfoPanelType.NAME;

    EmojiText.EM_EmojiInputFiled Field => IsName ? nameField : noticeField;

    int m_charaterNumMax => IsName ? NAME_CHARATER_NUM_MAX : ACC_CHARATER_NUM_MAX;

    protected override void InitComponent()
    {
        nameField.RegisterChangeAction(OnChange);
        noticeField.RegisterChangeAction(OnChange);
        Bind(btnSave, Save);
        nameField.GetComponent<InputField>()!.SubmitWith(btnSave);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.OnCrInfoEdit, OnEdit);

    public void Display(CRInfoPanelType arg)
    {
        m_pType = arg;
        nameField.Node.SetActive(IsName);
        noticeField.Node.SetActive(!IsName);
        txtCharacterNum.Node.AnchoredPosition = txtCharacterNum.Node.AnchoredPosition with { Y = IsName ? BesideName : UnderNotice };
        m_title.Content = LocalizationManager.GetLocalizationData(IsName ? "cr_name" : "cr_accouncement");
        // The sign that says how a name is read would count as one of its letters.
        orignalString = (IsName ? Room.webRoomInfo.Value?.GetName().TrimStart('\u200E', '\u200F') : Room.webRoomInfo.Value?.GetNotice()) ?? "";
        Field.SetInputText(orignalString);
        OnChange(orignalString);
        Field.GetComponent<InputField>()!.Focus();
    }

    void OnChange(string text)
    {
        if (SentiChecker.Inst.CheckUserSenti(text) && SentiChecker.Inst.ReplaceChatSenti(text) is var clean && clean != text)
        {
            Field.SetInputText(clean);
            return;
        }
        var length = KestroHelper.GetEmojiTextLength(text);
        txtCharacterNum.Content = length < m_charaterNumMax ? $"{length:N0} / {m_charaterNumMax:N0}" : $"<color=#c1362b>{m_charaterNumMax:N0} / {m_charaterNumMax:N0}</color>";
        btnSave.Interactable = text != orignalString && text.Trim().Length > 0;
    }

    void Save()
    {
        var text = Field.InputFieldText;
        if (SentiChecker.Inst.CheckUserSenti(text))
        {
            UIHelper.Toast("haveSenti");
            return;
        }
        btnSave.IsBusy = true;
        if (IsName)
            CRPlazaLogic.RequestUpdateRoomName(text);
        else
            CRPlazaLogic.RequestUpdateRoomAcc(text);
    }

    void OnEdit(bool success, RespUpdateRoomSetting? reply)
    {
        if (success)
        {
            UIHelper.Toast("savesuccess");
            Leave();
        }
        else if (reply is { BanType: not 0 })
        {
            Leave();
            UIHelper.ToastStr(EditBan.Tell(IsName ? "cr_ban_name_edit" : "cr_ban_anno_edit", reply));
        }
        else
        {
            UIHelper.Toast(reply?.Succ == NotAllowed ? "room_setting_error2" : "room_setting_error");
            btnSave.IsBusy = false;
        }
    }

    /// <summary>Unless he writes something else by now.</summary>
    void Leave()
    {
        if (btnSave.IsBusy)
            CloseUIForm();
    }
}
