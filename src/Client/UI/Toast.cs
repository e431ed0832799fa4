using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Passing news in one line. There is one toast; a new text replaces the one on the screen.</summary>
public class Toast : Component
{
    const float MoveTime = 0.22f, Gap = 12, HighestPlate = 160;

    /// <summary>So soon nobody has read it.</summary>
    const float Moment = 0.3f;

    [Bind] Text m_text = null!;
    [Bind("m_text")] LayoutElement width = null!;
    [Bind] Text? m_text2 = null;
    [Bind] Node bubble = null!;

    float lifted;
    double came;
    BaseUI? box;
    Node? name;

    /// <summary>What has been said in this very moment.</summary>
    public string Unread => Clock.RealTime - came < Moment ? m_text.Content : "";

    public virtual void MakeToast(string str, string? str2, ToastDelayType type)
    {
        CancelScheduled();
        WindowMotion.Show(Node, true);
        m_text.Content = str;
        came = Clock.RealTime;
        m_text.FitWidth(width, Scene.Current.Root.Size.X - 200);
        if (m_text2 != null)
        {
            m_text2.Content = str2 ?? "";
            m_text2.Node.SetActive(!string.IsNullOrEmpty(str2));
        }

        LayoutRebuilder.Now(bubble);
        (box, lifted) = (null, Lift());
        // Over a name it comes from above.
        bubble.AnchoredPosition = new Vector2(0, lifted + (lifted > 0 ? 40 : -40));
        bubble.MoveTo(new Vector2(0, lifted), MoveTime).With(Eases.OutBack);
        After(ReadingTime.Of(str + str2, (int)type), Close);
    }

    /// <summary>A box can open beneath it.</summary>
    protected override void OnUpdate()
    {
        if (Lift() is var lift && lift <= lifted)
            return;
        lifted = lift;
        bubble.MoveTo(new Vector2(0, lifted), MoveTime);
    }

    /// <summary>How far it goes up so that the name of the box beneath can still be read.</summary>
    float Lift()
    {
        if (UIManager.Inst.TopestPop.Top is not { } top)
            return 0;
        if (box != top)
            Node.SetAsLastSibling();
        if (box != top || name is not { IsDestroyed: false, ActiveInHierarchy: true })
            (box, name) = (top, NameOf(top));
        if (name == null)
            return 0;
        var (place, half, plate) = (bubble.Parent!.LocalToWorld(bubble.Parent.Rect.Centre).Y, bubble.Size.Y / 2, name.WorldCorners());
        var isOver = place - half < plate[2].Y + Gap && plate[0].Y < place + half;
        return isOver ? plate[2].Y + Gap - place + half : 0;
    }

    /// <summary>Its highest words, with the plate on which they stand.</summary>
    static Node? NameOf(BaseUI box)
    {
        var words = box.Node.GetComponentsInChildren<Text>().MaxBy(static text => text.Node.WorldCorners()[2].Y)?.Node;
        return words?.Parent is { } plate && plate.Size.Y <= HighestPlate ? plate : words;
    }

    public virtual void Close()
    {
        CancelScheduled();
        WindowMotion.Show(Node, false);
    }
}
