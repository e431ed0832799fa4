using Vorna.Engine;

namespace Vorna;

/// <summary>A box with a name, and with those of its optional parts that are asked for.</summary>
public sealed class UIActiveTips : PopupUIBase, IOpensWith<ActiveTipsData>
{
    [Bind("Title")] readonly Text text_title = null!;
    [Bind] readonly Node active = null!;

    ActiveTipsData? data;

    protected override void RemoveEvents() => data?.OnClose?.Invoke();

    public void Display(ActiveTipsData tips)
    {
        data = tips;
        text_title.Content = tips.title;
        var wanted = tips.setActiveName.Split('|', StringSplitOptions.RemoveEmptyEntries);
        foreach (var part in active.Children)
        {
            part.SetActive(wanted.Contains(part.Name));
            if (part.ActiveSelf)
                tips.OnActiveObject?.Invoke(part);
        }
    }
}
