using Vorna.Engine;

namespace Vorna;

/// <summary>The place of those who look on: a line to write, faces, things to throw, and above it what everybody says.</summary>
public sealed class LudoChat : Component
{
    const float REFRESH_INTERVAL = 0.1f, TipTime = 5;
    const int LongestText = 200;
    const string BulletTipKey = "BulletTipKey";

    [Bind] readonly Node m_upper = null!;
    [Bind] readonly Button m_arrowBtn = null!;
    [Bind] readonly Button m_closeBtn = null!;
    [Bind] readonly List m_allLoopListView = null!;
    [Bind] readonly InputField m_input = null!;
    [Bind] readonly Button m_btnSend = null!;
    [Bind] readonly Button m_faceBtn = null!;
    [Bind] readonly Button m_bulletOpen = null!;
    [Bind] readonly Button m_bulletClose = null!;
    [Bind] readonly Button m_sendGift = null!;
    [Bind] readonly Button m_tips = null!;

    bool faceOpen, bulletOpen;

    static LDGameManager Game => LDGameManager.Inst;

    public bool GetChatOpen { get; private set; }

    protected override void OnCreated()
    {
        m_arrowBtn.onClick.Add(OnArrow);
        m_closeBtn.onClick.Add(OnArrow);
        m_btnSend.onClick.Add(OnSendDown);
        m_faceBtn.onClick.Add(OnFace);
        m_bulletOpen.onClick.Add(() => SwitchBullets(true));
        m_bulletClose.onClick.Add(() => SwitchBullets(false));
        m_sendGift.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameSendGifts));
        m_tips.onClick.Add(HideTip);
        m_input.onChanged.Add(OnEndNameChange);
        m_input.SendsLines = true;
        m_input.onSubmit.Add(_ => OnSendDown());
        m_allLoopListView.ShowLines(GameData.Inst.m_chatDataMgr);
        bulletOpen = PlayerPrefsUtil.GetBool(PPDefine.BulletChatToggle, true);
        ShowState();
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnchatMsgChange, RefershMsgView);
        Hear(EventManager.Inst.OnBulletChat, OnBulletChat);
        Hear(EventManager.Inst.OnFaceChat, OnFaceChat);
    }

    // What is said

    void OnArrow()
    {
        GetChatOpen = !GetChatOpen;
        HideTip();
        if (GetChatOpen)
            WindowMotion.Raise(m_upper);
        else
            WindowMotion.Lower(m_upper);
        Refresh();
    }

    /// <returns>Whether it lay over the board.</returns>
    public bool PutAway()
    {
        if (!GetChatOpen)
            return false;
        OnArrow();
        return true;
    }

    void ShowState()
    {
        m_bulletOpen.Node.SetActive(!bulletOpen);
        m_bulletClose.Node.SetActive(bulletOpen);
    }

    /// <summary>Many lines at once are shown together.</summary>
    void RefershMsgView(LDMsgType type) => After(REFRESH_INTERVAL, Refresh);

    void Refresh()
    {
        if (!GetChatOpen)
            return;
        m_allLoopListView.GoOn(toEnd: true);
        Game.MarkRead(LDMsgType.ALL);
    }

    // Writing

    void OnEndNameChange(string text)
    {
        var allowed = SentiChecker.Inst.ReplaceChatSenti(KestroHelper.OptimizeName(text, LongestText, false));
        if (allowed != text)
            m_input.SetWithoutEvent(allowed);
    }

    void OnSendDown()
    {
        var text = m_input.Content.Trim();
        if (text.Length == 0)
        {
            UIManager.Inst.ToastByID("emptyInput", ToastDelayType.ShortDelay);
            return;
        }
        if (SendMsgCD.CheckSendInCD())
        {
            m_input.Content = "";
            UIManager.Inst.ToastByID("sendcd", ToastDelayType.ShortDelay);
            return;
        }
        GameNet.Inst.SendGameChatMsg(text, true, false);
        if (!GameNet.Inst.IsHeard)
            return;
        m_input.Content = "";
        if (!bulletOpen && !GetChatOpen)
            UIManager.Inst.ToastByID("ids_toast_sendSuccess", ToastDelayType.ShortDelay);
    }

    void OnFace()
    {
        if (faceOpen)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDEmojiChat);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDEmojiChat);
        faceOpen = true;
    }

    void OnFaceChat(bool showTip) => faceOpen = false;

    // What flies over the board

    void SwitchBullets(bool isOn)
    {
        bulletOpen = isOn;
        PlayerPrefsUtil.SetBool(PPDefine.BulletChatToggle, isOn);
        UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData(isOn ? "ids_ui_comment_on" : "ids_ui_comment_off"), ToastDelayType.ShortDelay);
        ShowState();
        EventManager.Inst.ShowBulletChat.Invoke();
    }

    /// <summary>Says once how to be rid of the lines.</summary>
    void OnBulletChat()
    {
        if (!bulletOpen || GetChatOpen || m_input.Content.Length > 0 || PlayerPrefsUtil.GetBool(BulletTipKey, false))
            return;
        PlayerPrefsUtil.SetBool(BulletTipKey, true);
        WindowMotion.ShowFor(TipTime, m_tips.Node, m_tips.Node);
    }

    void HideTip() => WindowMotion.Show(m_tips.Node, false);
}
