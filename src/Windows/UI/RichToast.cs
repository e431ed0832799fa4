/*
 * Shows one toast at a time, sized to its text and closed by a timer. A new call reuses the same
 * node and replaces the former text, copy and picture.
 */
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The toast of the board: it can carry a copy of a piece and a picture beside its text.</summary>
public class RichToast : Component
{
    [Bind] readonly Text m_text = null!;
    [Bind] readonly Node m_target = null!;
    [Bind] readonly Image m_icon2 = null!;
    [Bind] readonly LayoutElement textLayout = null!;

    Node? target_1;

    public virtual void MakeToast(string str, Node? url1, Sprite? url2, ToastDelayType type)
    {
        // Otherwise the former toast's pending Close would cut this one short.
        CancelScheduled();
        m_text.Content = str;
        // On a root 1000 wide, a text measuring 900 gets 700, one measuring 200 gets 201.
        textLayout.PreferredWidth = Math.Min(TextMeasure.Width(str, m_text.FontSize, m_text.FontWeight) + 1, Scene.Current.Root.Size.X - 300);

        target_1.Alive()?.Destroy();
        target_1 = url1.Alive()?.Copy(m_target);
        target_1?.Scale = Vector2.One;

        m_icon2.Sprite = url2;
        m_icon2.SetNativeSize();
        m_icon2.Node.SetActive(url2 != null);
        WindowMotion.Show(Node, true, Node);
        After(ReadingTime.Of(str, (int)type), Close);
    }

    public virtual void Close()
    {
        CancelScheduled();
        WindowMotion.Show(Node, false);
    }
}
