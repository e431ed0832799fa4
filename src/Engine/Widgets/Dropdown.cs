namespace Vorna.Engine;

/// <summary>One choice of several; the list opens below it.</summary>
public sealed class Dropdown : Selectable
{
    int value;

    public Listeners<int> onChanged { get; } = new();

    public IReadOnlyList<string> Options { get; set; } = [];

    public int Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            SetWithoutEvent(value);
            onChanged.Invoke(value);
        }
    }

    public void SetWithoutEvent(int index) => value = index;

    public void Show()
    {
    }

    public void Hide()
    {
    }
}
