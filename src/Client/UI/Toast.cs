using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Passing news in one line. There is one toast; a new text replaces the one on the screen.</summary>
public class Toast : Component
{
    const float MoveTime = 0.22f;

    [Bind] Text m_text = null!;
    [Bind("m_text")] LayoutElement width = null!;
    [Bind] Text? m_text2 = null;
    [Bind] Node bubble = null!;

    public virtual void MakeToast(string str, string? str2, ToastDelayType type)
    {
        CancelScheduled();
        m_text.Content = str;
        m_text.FitWidth(width, Scene.Current.Root.Size.X - 200);
        if (m_text2 != null)
        {
            m_text2.Content = str2 ?? "";
            m_text2.Node.SetActive(!string.IsNullOrEmpty(str2));
        }

        bubble.KillTweens();
        bubble.AnchoredPosition = new Vector2(0, -40);
        bubble.MoveTo(Vector2.Zero, MoveTime).With(Eases.OutBack);
        After(ReadingTime.Of(str + str2, (int)type), Close);
    }

    public virtual void Close()
    {
        CancelScheduled();
        Node.SetActive(false);
    }
}
