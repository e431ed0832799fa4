using Vorna.Engine;

namespace Vorna;

/// <summary>One thing that a permission is needed for.</summary>
public sealed class AuthTipItem : Component
{
    [Bind] readonly Image m_icon = null!;
    [Bind] readonly Text m_tip = null!;
    [Bind] readonly Node? m_line = null;

    public void SetInfo(Sprite? spr, string tip, bool lineStatus)
    {
        m_icon.Sprite = spr;
        m_tip.Key = tip;
        m_line?.SetActive(lineStatus);
    }
}

/// <summary>Explains what the microphone, the camera or the pictures are needed for, before the system asks.</summary>
public sealed class UIAuthTip : PopupUIBase, IOpensWith<AuthTipData>
{
    [Bind("Panel/Confirm")] readonly Button m_confirm = null!;
    [Bind("Panel/plate/Text")] readonly Text m_title = null!;
    [Bind("Panel/About")] readonly Text m_des = null!;

    AuthTipItem[] m_items = [];
    AuthTipData m_tipData;

    protected override void InitComponent()
    {
        base.InitComponent();
        m_items = [.. m_panel.GetComponentsInChildren<AuthTipItem>(true)];
        Bind(m_confirm, OnConfirm);
    }

    public void Display(AuthTipData arg)
    {
        m_tipData = arg;
        var (title, about, use, icon) = arg.Type switch
        {
            AuthTipType.CAMERA => ("authtip1", "authtip2", "authtip4", "camera-fill"),
            AuthTipType.MICRO => ("authtip7", "authtip8", "authtip12", "microphone-fill"),
            _ => ("authtip15", "authtip16", "authtip17", "image-fill"),
        };
        var isCamera = arg.Type == AuthTipType.CAMERA;
        (m_title.Key, m_des.Key) = (title, about);
        m_items[0].SetInfo(Pictures.Load($"Textures/Icons/{icon}"), use, isCamera);
        foreach (var further in m_items[1..])
            further.Node.SetActive(isCamera);
    }

    void OnConfirm()
    {
        OnCloseBtnDown();
        m_tipData.RequestPermission?.Invoke();
    }
}
