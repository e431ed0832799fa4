using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// Where everything stands: one part below the other on the sheet, the task below it, and the ways on at the bottom of the window.
public sealed partial class UIDominoEndWin
{
    const float TaskGap = 60;
    const float WaysGap = 158;
    const float LeastWaysGap = 36;

    [Bind] readonly Node content = null!;
    [Bind] readonly Node sheet = null!;
    [Bind] readonly Node ways = null!;

    /// <summary>How high the window was then.</summary>
    float arrangedFor;

    /// <summary>It can be pulled lower or higher while he reads.</summary>
    protected override void OnUpdate()
    {
        if (arrangedFor > 0 && arrangedFor != Node.Size.Y)
            Arrange();
    }

    /// <summary>What is free above the buttons moves everything down by half of it; what doesn't fit above them is drawn smaller.</summary>
    void Arrange()
    {
        sheet.SizeDelta = sheet.SizeDelta with { Y = ArrangeSheet() };
        var end = -sheet.AnchoredPosition.Y + sheet.SizeDelta.Y;
        node_task.AnchoredPosition = new Vector2(0, -end - TaskGap);
        if (node_task.ActiveSelf)
            end += TaskGap + node_task.SizeDelta.Y;
        arrangedFor = Node.Size.Y;
        var room = arrangedFor - ways.AnchoredPosition.Y - ways.SizeDelta.Y;
        m_panel.AnchoredPosition = new Vector2(0, -Math.Max(0, room - end - WaysGap) / 2);
        content.Scale = new Vector2(Math.Min(1, (room - LeastWaysGap) / end));
    }

    /// <summary>Gives the height of the sheet.</summary>
    float ArrangeSheet()
    {
        var (y, below) = (players.AreMany ? 44f : 50, 14f);
        if (bingo.Node.ActiveSelf)
            LayoutRebuilder.Now(bingo.Node);
        Place(bingo.Node.ActiveSelf ? bingo.Node : players.Node, players.AreMany ? 34 : 48);
        if (savings.Node.ActiveSelf)
        {
            Place(savings.Node, 32);
            below = 50;
        }
        if (tooShort.ActiveSelf)
            Place(tooShort, 32);
        if (found.ActiveSelf)
        {
            Place(found, 32);
            below = 25;
        }
        return y + below;

        void Place(Node part, float gap)
        {
            part.AnchoredPosition = new Vector2(0, -y);
            y += part.SizeDelta.Y + gap;
        }
    }
}
