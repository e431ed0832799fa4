using Vorna.Engine;

namespace Vorna;

/// <summary>A phrase that can be sent with one tap. It is the id of its own text.</summary>
public sealed class ChatItem : FastItemBase
{
    [Bind] readonly Text m_txt = null!;

    string msg = "";

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnBtnDown);

    public void SetBasicInfo(string des)
    {
        msg = des;
        m_txt.Key = des;
    }

    void OnBtnDown() => Send("sendcd", () =>
    {
        if (IsAtCards)
            GamblingLogic.Inst.SendGameChatMsg(msg, false);
        else
            GameNet.Inst.SendGameChatMsg(msg, false, false);
        TrackEventManager.Tag("1000027", "element_click", "intogame_quick_message", 1, "element_content", msg);
    });
}
