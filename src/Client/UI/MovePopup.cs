using Vorna.Engine;

namespace Vorna;

/// <summary>A sheet that comes up from below and goes down again. A tap beside it is the back key: what is open over the sheet goes first.</summary>
public abstract class MovePopup : PopupUIBase
{
    /// <summary>How high the sheet stands when it has come.</summary>
    protected float shownAt { get; private set; }

    /// <summary>Runs once the sheet stands.</summary>
    protected Action? complete;

    protected override void OnAwake()
    {
        base.OnAwake();
        shownAt = m_panel.AnchoredPosition.Y;
        var beside = Node.Find("btn_empty")?.GetComponent<Button>();
        beside?.LeadsBack = true;
        beside?.onClick.Add(() => GoBack());
    }

    public override bool GoBack()
    {
        if (!base.GoBack())
            OnCloseBtnDown();
        return true;
    }

    protected override void Enter()
    {
        m_canvas.Alpha = 1;
        m_panel.KillTweens();
        Sink(1);
        Tweens.Value(1, 0, WindowMotion.EnterTime, Sink).With(Eases.OutCubic).On(m_panel).Then(() =>
        {
            OnDisPlayFinish();
            complete?.Invoke();
        });
    }

    /// <summary>By a part of its height, which what it shows can still change.</summary>
    void Sink(float part) => m_panel.AnchoredPosition = m_panel.AnchoredPosition with { Y = shownAt - m_panel.Size.Y * part };

    protected override void Leave(Action then)
    {
        m_panel.KillTweens();
        m_panel.MoveTo(m_panel.AnchoredPosition with { Y = shownAt - m_panel.Size.Y }, WindowMotion.SinkTime).With(Eases.InQuad).Then(then);
    }
}
