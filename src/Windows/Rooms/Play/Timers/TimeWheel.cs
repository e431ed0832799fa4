using System.Globalization;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Numbers that turn under a window; the one in the middle is chosen.</summary>
public sealed class TimeWheel : Component
{
    const float RowHeight = 104;

    /// <summary>The chosen number, its neighbours, and those beyond them.</summary>
    static readonly (float Size, string Colour)[] looks = [(84, "ink"), (52, "ink-faint"), (40, "#C9B48A")];

    [Bind] readonly int last;

    List list = null!;

    public Listeners<int> onChanged { get; } = new();

    public int Value => list.NearestIndex;

    /// <summary>Whether it can be turned.</summary>
    public bool IsFree { set => list.GetComponent<Graphic>()!.Touchable = value; }

    float Room => (Node.Size.Y - RowHeight) / 2;

    protected override void OnCreated()
    {
        list = GetComponent<List>()!;
        list.Snap = true;
        list.Padding = new Padding(0, Room, 0, Room);
        list.onNearestChanged.Add(_ =>
        {
            ShowAll();
            onChanged.Invoke(Value);
        });
        list.Rows(() => Enumerable.Range(0, last + 1).ToArray(), static number => number, static (Text row, int number) => row.Content = number.ToString("00", CultureInfo.InvariantCulture));
        list.Refresh();
    }

    public void Show(int value)
    {
        list.MoveTo(value, value == 0 ? 0 : Room);
        ShowAll();
    }

    /// <summary>Turns there by itself.</summary>
    public void TurnTo(int value) => list.SnapTo(value);

    void ShowAll()
    {
        foreach (var row in list.Shown)
        {
            var (size, colour) = looks[Math.Min(looks.Length - 1, Math.Abs(row.Index - Value))];
            var text = row.GetComponentInChildren<Text>()!;
            (text.FontSize, text.Color) = (size, StyleSheet.Colour(colour));
        }
    }
}
