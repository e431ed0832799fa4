using Vorna.Engine;

namespace Vorna;

/// <summary>The choice of a language. It counts when it is confirmed.</summary>
public sealed class UILanguage : PopupUIBase
{
    [Bind("Togs/English")] readonly Toggle english = null!;
    [Bind("Togs/Arbic")] readonly Toggle arabic = null!;
    [Bind("Togs/Spanish")] readonly Toggle spanish = null!;
    [Bind("Togs/Portuguese")] readonly Toggle portuguese = null!;
    [Bind("Confrim")] readonly Button m_lanConfrim = null!;

    (GameLanguageId Language, Toggle Toggle)[] m_togs = [];

    protected override void InitComponent()
    {
        m_togs = [(GameLanguageId.English, english), (GameLanguageId.Arabic, arabic), (GameLanguageId.Spanish, spanish), (GameLanguageId.Portuguese, portuguese)];
        Bind(m_lanConfrim, OnConfrimBtnDown);
    }

    protected override void UpdateInfo()
    {
        foreach (var (language, toggle) in m_togs)
            toggle.SetWithoutEvent(language == LanguageManager.Inst.Language);
    }

    /// <summary>With another language he leaves his small room, which he may not want.</summary>
    void OnConfrimBtnDown()
    {
        var chosen = m_togs.First(static entry => entry.Toggle.IsOn).Language;
        if (ChatRoom.RoomLogic.Inst.LogicData.roomIsMinify && LanguageManager.Inst.IsAnother(chosen))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "language_leaves_room", TextOK = "leave", FuncOK = () => Speak(chosen) });
        else
            Speak(chosen);
    }

    void Speak(GameLanguageId chosen)
    {
        CloseUIForm();
        if (chosen != LanguageManager.Inst.Language)
            UIManager.Inst.StopSystemNotice(isForGood: true);
        LanguageManager.Inst.UpdateLanguage(chosen);
        LoginHttpRequest.TellLanguage();
        UIManager.Inst.CloseUIForms(UIDataMgr.UISetting);
    }
}
