namespace Vorna;

/// <summary>A list that opens above the button it belongs to.</summary>
public abstract class DropList : BaseBehaviour
{
    public bool IsOpen => WindowMotion.IsShown(Node);

    public Action? OnTurned { get; set; }

    protected void Open()
    {
        WindowMotion.Show(Node, true, Node);
        CancelScheduled(nameof(Hide));
        OnTurned?.Invoke();
    }

    public void Hide()
    {
        CancelScheduled(nameof(Hide));
        WindowMotion.Show(Node, false);
        OnTurned?.Invoke();
    }
}
