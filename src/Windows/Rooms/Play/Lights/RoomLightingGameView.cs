using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>For a minute the seats shine. Who sits there holds a colour; who stands taps a face, and sends it stars.</summary>
public sealed class RoomLightingGameView : BaseBehaviour
{
    /// <summary>Seconds from which on the time is called out, and for which late stars are waited for.</summary>
    const int LastSeconds = 10, Late = 2;

    /// <summary>So long it is told who has turned them on.</summary>
    const float TipTime = 6;

    /// <summary>The clock with the gap beside it, and the step from one line to the next.</summary>
    const float ClockRoom = 248, Line = 108;

    [Bind] readonly Node m_panel = null!;
    [Bind] readonly Button m_controlBtn = null!;
    [Bind] readonly Button m_tipPanel = null!;
    [Bind] readonly Text m_tipPanelTxt = null!;
    [Bind] readonly Text m_leftTimeLabel = null!;
    [Bind] readonly Text m_countDown = null!;
    [Bind] readonly ColourPad m_MicUpGameMode = null!;
    [Bind] readonly MicDownGameMode m_MicDownGameMode = null!;

    LightingGameModel game = new();
    RoomActivityManager? bar;
    bool isOver;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public string Game => game.Uuid;

    /// <summary>The player has tapped a face: its seat, and where the finger was.</summary>
    public Action<int, Vector2>? Tapped { set => m_MicDownGameMode.Tapped = value; }

    /// <summary>The panel covers what lies below it, or no more.</summary>
    public Action<bool>? Covers { get; set; }

    public bool IsOpen => WindowMotion.IsShown(m_panel);

    protected override void OnCreated()
    {
        Bind(m_controlBtn, () => Open(!IsOpen));
        Bind(m_tipPanel, () => WindowMotion.Show(m_tipPanel.Node, false));
    }

    /// <param name="activities">What else goes on in the room.</param>
    public void Begin(NoticeLightingGame notice, RoomActivityManager activities)
    {
        (game, bar) = (notice.Game, activities);
        if (notice.Alert)
            WindowMotion.ShowFor(TipTime, m_tipPanel.Node);
        WindowMotion.Show(m_controlBtn.Node, true);
        m_tipPanelTxt.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("cr_lighting_game1"), KestroHelper.OptimizeName(notice.User?.Name, 14));
        Open(true);
        Count();
    }

    protected override void OnEnabled()
    {
        Hear(RoomMicLogic.Inst.LogicData.isMeInMic, ShowPanel);
        Hear(EventManager.Inst.JumpChatRoom, _ => Leave());
        Hear(Room.roomLogined, _ => Leave());
        ShowPanel(RoomMicLogic.Inst.LogicData.isMeInMic.Value);
        Every(1, 1, Count);
        if (Game.Length == 0)
            return;
        // He is back from another page.
        Covers?.Invoke(IsOpen);
        Count();
        Leave();
    }

    /// <summary>Nobody shines after it.</summary>
    protected override void OnDisabled()
    {
        m_tipPanel.Node.SetActive(false);
        bar?.Kept = 0;
        Covers?.Invoke(false);
        EventManager.Inst.OnRoomLightingGameEnd.Invoke();
    }

    /// <param name="isAside">Another panel is open, so that only the time stands on its edge.</param>
    public void StepAside(bool isAside)
    {
        const float Small = 0.72f;
        m_controlBtn.Node.Scale = new(isAside ? Small : 1);
        if (isAside && IsOpen)
            Open(false);
    }

    public void Open(bool isOpen)
    {
        WindowMotion.Show(m_panel, isOpen, m_panel);
        Covers?.Invoke(isOpen);
    }

    void ShowPanel(bool isSeated)
    {
        m_MicUpGameMode.Node.SetActive(isSeated);
        m_MicDownGameMode.Node.SetActive(!isSeated);
    }

    /// <summary>The clock stands at the end of the bar, wherever that is, and whoever has turned them on is named below what stands there.</summary>
    void KeepToBar()
    {
        if (bar == null)
            return;
        bar.Kept = isOver ? 0 : ClockRoom;
        var line = bar.Node.AnchoredPosition.Y;
        m_controlBtn.Node.AnchoredPosition = m_controlBtn.Node.AnchoredPosition with { Y = line };
        m_tipPanel.Node.AnchoredPosition = m_tipPanel.Node.AnchoredPosition with { Y = bar.IsShown ? line - Line : line };
    }

    void Count()
    {
        var left = game.endedAt - TimeHelper.ServerSeconds;
        m_leftTimeLabel.Content = Util.ToMMSS(Math.Max(0, left));
        m_countDown.Node.SetActive(left is > 0 and <= LastSeconds);
        if (m_countDown.Node.ActiveSelf)
        {
            m_countDown.Content = left.ToString(CultureInfo.InvariantCulture);
            m_countDown.Node.Scale = new(1.3f);
            m_countDown.Node.ScaleTo(1, 0.3f).With(Eases.OutBack);
        }
        if (left <= 0 && !isOver)
            Finish();
        KeepToBar();
        // What was sent in the last moment counts too, so the stars are asked for a little later; and without a line nobody answers.
        if (left > -Late || !Room.roomLogined.Value)
            return;
        SeatLights.RequestSum(game.Uuid);
        Node.Destroy();
    }

    void Finish()
    {
        isOver = true;
        Open(false);
        WindowMotion.Show(m_controlBtn.Node, false);
        EventManager.Inst.OnRoomLightingGameEnd.Invoke();
    }

    /// <summary>He is in another room, or back on a new line and isn't told of them any more: another server doesn't know them.</summary>
    void Leave()
    {
        var isForgotten = Room is { roomLogined.Value: true, roomNoticeLightingGame.Value: null } && game.endedAt > TimeHelper.ServerSeconds + Late;
        if (isForgotten || game.roomId != Room.roomId)
            Node.Destroy();
    }
}
