using Vorna.Engine;

namespace Vorna;

/// <summary>What is said at the table, by everybody or among partners, and a line to write oneself.</summary>
public class UILDMsg : PanelUIBase
{
    const int LongestText = 200;
    const float REFRESH_INTERVAL = 0.1f;

    [Bind] readonly Toggle m_togAll = null!;
    [Bind] readonly Toggle m_togTeam = null!;
    [Bind] readonly List m_all = null!;
    [Bind] readonly List m_team = null!;
    [Bind] readonly Node nothing = null!;
    [Bind] readonly Button btnNewMessage = null!;
    [Bind] readonly InputField m_input = null!;
    [Bind] readonly Text m_txtSendCount = null!;
    [Bind] readonly Button m_btnSend = null!;

    bool _isScrollToEnd = true;

    static LDGameManager Game => LDGameManager.Inst;

    List Shown => m_togTeam.IsOn ? m_team : m_all;

    (List, ChatDataMgr)[] Talks => [(m_all, GameData.Inst.m_chatDataMgr), (m_team, GameData.Inst.m_teamDataMgr)];

    protected virtual bool HasTeam => Game.RoomInfo.IsTeam && !Game.IsWatching;

    protected virtual void MarkRead() => Game.MarkRead(Game.msgPanelType);

    protected virtual bool IsHeard => GameNet.Inst.IsHeard;

    protected virtual void Say(string text, bool isForTeam)
    {
        GameNet.Inst.SendGameChatMsg(text, true, isForTeam);
        Game.AddPelmarUserPerform(GameUserPerform.SendMsg);
        TrackEventManager.TagClickGameWithPName("intogame_message_box", "intogame_message_box_send_click", "100035", (int)TrackEventType.CLICK);
    }

    protected override void InitComponent()
    {
        m_togTeam.Node.SetActive(HasTeam);
        foreach (var (list, lines) in Talks)
        {
            list.ShowLines(lines);
            list.View.onMoved.Add(_ => CheckEnd());
        }
        m_input.onChanged.Add(OnEndNameChange);
        m_input.onSubmit.Add(_ => OnSendDown());
        Bind(m_btnSend, OnSendDown);
        Bind(m_togAll, OnTogValChanged);
        Bind(m_togTeam, OnTogValChanged);
        Bind(btnNewMessage, OnClickGoNewMessage);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnchatMsgChange, RefershMsgView);
    }

    protected override void RemoveEvents() => EventManager.Invoke(EventEnum.PelmarMsgClose);

    /// <summary>Whoever had to throw in the middle of a line goes on with it.</summary>
    protected override void UpdateInfo()
    {
        OnEndNameChange(m_input.Content);
        OnTogValChanged(true);
        m_input.Focus();
    }

    // Lines

    /// <summary>Many lines at once are shown together.</summary>
    void RefershMsgView(LDMsgType type)
    {
        After(REFRESH_INTERVAL, Refresh);
        if (!_isScrollToEnd)
            WindowMotion.Show(btnNewMessage.Node, true, btnNewMessage.Node);
    }

    void Refresh()
    {
        foreach (var (list, _) in Talks)
            list.GoOn(_isScrollToEnd);
        nothing.SetActive(Shown.Count == 0);
        MarkRead();
    }

    /// <summary>Whoever reads older lines keeps his place, whether a finger or the wheel has brought him there.</summary>
    void CheckEnd()
    {
        _isScrollToEnd = Shown.IsAtEnd;
        if (_isScrollToEnd)
            WindowMotion.Show(btnNewMessage.Node, false);
    }

    void OnClickGoNewMessage()
    {
        _isScrollToEnd = true;
        WindowMotion.Show(btnNewMessage.Node, false);
        Refresh();
    }

    // Everybody or the own team

    void OnTogValChanged(bool isOn)
    {
        if (!isOn)
            return;
        Game.msgPanelType = m_togTeam.IsOn ? LDMsgType.TEAM : LDMsgType.ALL;
        m_all.Node.SetActive(!m_togTeam.IsOn);
        m_team.Node.SetActive(m_togTeam.IsOn);
        OnClickGoNewMessage();
    }

    // Writing

    void OnEndNameChange(string text)
    {
        var allowed = SentiChecker.Inst.ReplaceChatSenti(KestroHelper.OptimizeName(text, LongestText, false));
        if (allowed != text)
            m_input.SetWithoutEvent(allowed);
        m_txtSendCount.Content = $"{allowed.Length} / {LongestText}";
    }

    void OnSendDown()
    {
        var text = m_input.Content.Trim();
        if (text.Length == 0)
        {
            UIManager.Inst.ToastByID("emptyInput", ToastDelayType.ShortDelay);
            return;
        }
        Say(text, m_togTeam.IsOn);
        if (IsHeard)
            m_input.Content = "";
        CloseUIForm();
    }
}
