using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Passing news in one line. There is one toast; a new text replaces the one on the screen.</summary>
public class Toast : Component
{
    const float MoveTime = 0.22f, Gap = 12;

    [Bind] Text m_text = null!;
    [Bind("m_text")] LayoutElement width = null!;
    [Bind] Text? m_text2 = null;
    [Bind] Node bubble = null!;

    public virtual void MakeToast(string str, string? str2, ToastDelayType type)
    {
        CancelScheduled();
        WindowMotion.Show(Node, true);
        m_text.Content = str;
        m_text.FitWidth(width, Scene.Current.Root.Size.X - 200);
        if (m_text2 != null)
        {
            m_text2.Content = str2 ?? "";
            m_text2.Node.SetActive(!string.IsNullOrEmpty(str2));
        }

        var rest = new Vector2(0, Lift());
        bubble.KillTweens();
        bubble.AnchoredPosition = rest with { Y = rest.Y - 40 };
        bubble.MoveTo(rest, MoveTime).With(Eases.OutBack);
        After(ReadingTime.Of(str + str2, (int)type), Close);
    }

    /// <summary>How far it goes up so that the name of the box beneath can still be read.</summary>
    float Lift()
    {
        var title = UIManager.Inst.TopestPop.Top?.Node.GetComponentsInChildren<Text>().FirstOrDefault(static text => text.Node.Name == "Title");
        if (title?.Node.Parent is not { } plate)
            return 0;
        var (own, other) = (bubble.Parent!.WorldCorners(), plate.WorldCorners());
        var isOver = own[0].Y < other[2].Y + Gap && other[0].Y < own[2].Y;
        return isOver ? other[2].Y + Gap - own[0].Y : 0;
    }

    public virtual void Close()
    {
        CancelScheduled();
        WindowMotion.Show(Node, false);
    }
}
