namespace Vorna;

/// <summary>A box that shows one page. Its close button comes together with the page, or when that has not come in time.</summary>
public abstract class BaseH5Popup : PopupUIBase
{
    const float TimeoutTime = 10;

    protected WebView m_web = null!;

    protected PageBridge Bridge { get; private set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        m_web = m_panel.GetComponentInChildren<WebView>(true)!;
        m_web.onLoaded.Add(_ => CheckWebLoad());
        m_web.onClosing.Add(OnCloseBtnDown);
        Bridge = new PageBridge(m_web, OnCloseBtnDown) { Actions = { ["successLoad"] = _ => successLoad() } };
    }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.H5PopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected void Load(string url)
    {
        m_close?.Node.SetActive(false);
        After(TimeoutTime, CheckWebLoad);
        m_web.Load(url);
    }

    void CheckWebLoad() => m_close?.Node.SetActive(true);

    /// <summary>The page says that it has a way out of its own.</summary>
    void successLoad()
    {
        CancelScheduled(nameof(CheckWebLoad));
        m_close?.Node.SetActive(false);
        Bridge.Answer("onLoadSuccess");
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
