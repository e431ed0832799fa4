using Vorna.Engine;

namespace Vorna;

// Notices along the upper edge.
public sealed partial class UIManager
{
    NoticeController? m_noticeController;
    UITopNotice? topNotice;

    /// <summary>News for everybody who reads this language.</summary>
    public void ShowSystemNotice(string msg, int languageId)
    {
        m_noticeController = m_noticeController.Alive() ?? SceneNodeAgent.Instantiate<NoticeController>(Layer(UIFormType.TopFixed), AssetDefine.SystemNoticeBlueprint, Node);
        m_noticeController?.AddMessage(msg, languageId);
    }

    public void StopSystemNotice(bool isForGood = false) => m_noticeController.Alive()?.StopPlayNotice(isForGood);

    public void ShowTopNotice(TopNoticeData data)
    {
        topNotice = topNotice.Alive() ?? SceneNodeAgent.Instantiate<UITopNotice>(Layer(UIFormType.TopFixed), AssetDefine.TopNotice, Node);
        topNotice?.AddMessage(data);
    }

    public void HideTopNotice() => topNotice.Alive()?.HideImmediately();

    /// <summary>With all that still waits to be told. The next player isn't.</summary>
    public void DropNotices()
    {
        topNotice.Alive()?.Node.Destroy();
        m_noticeController.Alive()?.Node.Destroy();
    }
}
