using Vorna.Engine;

namespace ChatRoom;

/// <summary>One of the choices for a room's games.</summary>
public sealed class WatchOption : Component
{
    const float Padding = 80, Sign = 50;

    [Bind("Label")] readonly Text label = null!;
    [Bind] readonly Node check = null!;

    public bool IsOn { get; private set; }

    public Action? Tapped { get; set; }

    /// <summary>So wide it is with its sign, so that its neighbours stay where they are.</summary>
    public float Width => TextMeasure.Width(label.Content, label.FontSize, label.FontWeight) + Padding + (IsOn ? Sign : 0);

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => Tapped?.Invoke());

    public void Show(string name, bool isOn)
    {
        label.Content = name;
        Turn(isOn);
    }

    public void Turn(bool isOn)
    {
        IsOn = isOn;
        check.SetActive(isOn);
        GetComponent<Image>()!.Style = isOn ? "chip on" : "chip";
        label.Color = StyleSheet.Colour(isOn ? "white" : "ink");
    }
}
