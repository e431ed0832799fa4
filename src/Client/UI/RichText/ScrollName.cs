using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A name in a box of a fixed width: one that is too long runs through it round after round, and rests before each.
/// It stands on the label itself, or around a label called "content".
/// </summary>
public class ScrollName : Component
{
    [Bind] readonly float m_fontSize;
    [Bind] readonly SKColor? m_fontColor = null;
    [Bind] readonly float m_delayTime = 1;
    [Bind] readonly float m_runSpeed = 80;
    [Bind] readonly float m_between = 100;
    [Bind] readonly bool m_turnNormal = false;
    [Bind("content")] Text? m_content;

    float boxWidth = -1, round;
    double start;

    public string Name
    {
        get => Label.Content;
        set
        {
            Label.Content = value;
            Begin();
        }
    }

    public float FontSize
    {
        get => Label.FontSize;
        set
        {
            Label.FontSize = value;
            Begin();
        }
    }

    public SKColor Color { get => Label.Color; set => Label.Color = value; }

    public bool IsRunning => round > 0;

    Text Label => m_content ??= GetComponent<Text>() ?? AddComponent<EmojiText.EmojiText>();

    protected override void OnCreated()
    {
        if (m_fontSize > 0)
            Label.FontSize = m_fontSize;
        if (m_fontColor is { } colour)
            Label.Color = colour;
    }

    void Begin()
    {
        boxWidth = Node.Size.X;
        var width = Label.PreferredWidth;
        round = width > boxWidth || m_turnNormal && width > boxWidth / 2 ? width + m_between : 0;
        start = Clock.Time + m_delayTime;
        Label.Run = IsRunning ? (0, m_between) : null;
    }

    protected override void OnLateUpdate()
    {
        if (Node.Size.X != boxWidth)
            Begin();
        if (!IsRunning)
            return;
        var way = Math.Max(0, (float)(Clock.Time - start) * m_runSpeed);
        if (way >= round)
            (way, start) = (0, Clock.Time + m_delayTime);
        Label.Run = (way, m_between);
    }
}
